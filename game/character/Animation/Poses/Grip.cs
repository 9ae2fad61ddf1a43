namespace Borvane.Animation;

/// <summary>A way to carry a weapon, as the key poses of its animations.</summary>
internal sealed record Grip
{
    /// <summary>At ease, but with the weapon raised in front, as there is no time to raise it before a shot.</summary>
    public required BodyPose Ready { get; init; }

    public required BodyPose Aim { get; init; }

    /// <summary>The recoil of a shot.</summary>
    public required BodyPose Kick { get; init; }

    /// <summary>The other hand fetches the ammunition, which it puts into the weapon in <see cref="Load"/>.</summary>
    public required BodyPose Fetch { get; init; }

    public required BodyPose Load { get; init; }

    /// <summary>The weapon is out of sight: on the back, or at the hip.</summary>
    public required BodyPose Away { get; init; }

    public static readonly Grip OneHanded = MakeOneHanded();

    public static readonly Grip TwoHanded = MakeTwoHanded();

    private static Grip MakeOneHanded()
    {
        var ready = new BodyPose
        {
            HipsMove = new(0, -0.035f, 0),
            ChestTurn = new(3, -16, 0),
            HeadTurn = new(-2, 16, 0),
            RightHand = new(new(0.16f, 1.03f, 0.38f), new(6, -5, 0), new(0.5f, -0.8f, -0.4f)),
            LeftHand = new(new(-0.33f, 0.82f, 0.12f), null, new(-0.8f, 0, -1)),
            RightFoot = new(new(0.17f, 0.12f, 0.11f), new(0, 8, 0), new(0.15f, 0, 1)),
            LeftFoot = new(new(-0.18f, 0.12f, -0.13f), new(0, -32, 0), new(-0.5f, 0, 1)),
        };
        return new Grip
        {
            Ready = ready,
            Aim = ready with
            {
                ChestTurn = new(2, -28, 0),
                HeadTurn = new(2, 28, -4),
                RightHand = new(new(0.10f, 1.15f, 0.50f), Vector3.Zero, new(0.6f, -0.8f, 0)),
                LeftHand = new(new(-0.30f, 0.84f, -0.02f), null, new(-0.8f, 0, -1)),
            },
            Kick = ready with
            {
                SpineTurn = new(-4, 0, 0),
                ChestTurn = new(-5, -20, 0),
                HeadTurn = new(6, 20, -4),
                RightHand = new(new(0.12f, 1.22f, 0.38f), new(-26, 3, 0), new(0.7f, -0.7f, 0)),
                LeftHand = new(new(-0.34f, 0.86f, -0.04f), null, new(-0.8f, 0, -1)),
            },
            Fetch = ready with
            {
                ChestTurn = new(6, -22, -4),
                HeadTurn = new(14, 10, 0),
                RightHand = new(new(0.14f, 1.10f, 0.32f), new(-52, -30, 20), new(0.7f, -0.7f, -0.2f)),
                LeftHand = new(new(-0.42f, 0.80f, -0.14f), null, new(-1, 0.2f, -0.6f)),
            },
            Load = ready with
            {
                ChestTurn = new(8, 12, 0),
                HeadTurn = new(18, -6, 0),
                RightHand = new(new(0.12f, 1.06f, 0.32f), new(-44, -26, 18), new(0.7f, -0.7f, -0.2f)),
                LeftHand = new(new(0.04f, 0.94f, 0.30f), null, new(-0.8f, -0.5f, -0.2f)),
            },
            Away = ready with
            {
                ChestTurn = new(6, 14, 0),
                HeadTurn = new(8, -8, 0),
                RightHand = new(new(0.30f, 0.82f, -0.08f), new(80, 0, 0), new(0.6f, 0.2f, -1)),
            },
        };
    }

    private static Grip MakeTwoHanded()
    {
        var ready = new BodyPose
        {
            HipsMove = new(0, -0.04f, 0),
            ChestTurn = new(4, 24, 0),
            HeadTurn = new(-2, -24, 0),
            RightFoot = new(new(0.19f, 0.12f, -0.13f), new(0, 34, 0), new(0.5f, 0, 1)),
            LeftFoot = new(new(-0.16f, 0.12f, 0.12f), new(0, -6, 0), new(-0.1f, 0, 1)),
        };
        return new Grip
        {
            Ready = Hold(ready, new(0.17f, 0.93f, 0.14f), new(10, -16, 0)),
            Aim = Hold(ready with { ChestTurn = new(5, 28, 0), HeadTurn = new(4, -28, 8) }, new(0.14f, 1.05f, 0.15f), Vector3.Zero),
            Kick = Hold(
                ready with { SpineTurn = new(-4, 0, 0), ChestTurn = new(-2, 33, 0), HeadTurn = new(5, -30, 8) },
                new(0.15f, 1.08f, 0.07f),
                new(-9, 2, 0)),
            Fetch = Hold(ready with { ChestTurn = new(8, -2, -4), HeadTurn = new(14, -4, 0) }, new(0.18f, 1.00f, 0.17f), new(-38, -28, 24)) with
            {
                LeftHand = new(new(-0.42f, 0.80f, -0.12f), null, new(-1, 0.2f, -0.6f)),
            },
            Load = Hold(ready with { ChestTurn = new(10, 26, 0), HeadTurn = new(20, -20, 0) }, new(0.16f, 0.97f, 0.17f), new(-30, -24, 20)) with
            {
                LeftHand = new(new(0.04f, 0.88f, 0.30f), null, new(-0.8f, -0.5f, -0.2f)),
            },
            Away = ready with
            {
                ChestTurn = new(8, -6, 0),
                HeadTurn = new(6, 4, 0),
                RightHand = new(new(0.24f, 1.30f, -0.14f), new(-110, 20, 0), new(1, 0.6f, 0.2f)),
                LeftHand = new(new(-0.30f, 0.86f, 0.16f), null, new(-0.8f, 0, -1)),
            },
        };
    }

    /// <summary>Holds a weapon with both hands. The right one is at its grip.</summary>
    private static BodyPose Hold(BodyPose body, Vector3 wrist, Vector3 turn)
    {
        var weapon = Rotations.FromEuler(turn);
        return body with
        {
            RightHand = new(wrist, turn, new(0.9f, -0.5f, -0.3f)),
            LeftHand = new(wrist + Vector3.Transform(new(-0.05f, -0.03f, 0.25f), weapon), null, new(-0.7f, -0.9f, 0)),
        };
    }
}
