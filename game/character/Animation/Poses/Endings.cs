namespace Borvane.Animation;

/// <summary>Poses for the end of a match and for the lobby.</summary>
internal static class Endings
{
    private static readonly BodyPose Lying = new()
    {
        HipsMove = new(0, -0.66f, -0.30f),
        HipsTurn = new(-84, 0, 0),
        SpineTurn = new(-4, 6, 0),
        HeadTurn = new(6, 24, 0),
        RightHand = new(new(0.62f, 0.12f, -0.62f), null, new(0.2f, 1, -0.2f)),
        LeftHand = new(new(-0.50f, 0.12f, -0.90f), null, new(-0.2f, 1, 0.2f)),
        RightFoot = new(new(0.24f, 0.14f, 0.36f), new(-70, 24, 0), new(0.3f, 1, 0)),
        LeftFoot = new(new(-0.20f, 0.16f, 0.16f), new(-20, -20, 0), new(-0.1f, 1, 0.2f)),
    };

    /// <summary>The knees give way, then the character falls on its back.</summary>
    public static BodyPose Death(BodyPose ready, float part)
    {
        var hit = ready with
        {
            HipsMove = new(0, -0.08f, -0.12f),
            SpineTurn = new(-16, 0, 0),
            ChestTurn = new(-18, 10, 0),
            HeadTurn = new(-22, 0, 0),
            RightHand = new(new(0.50f, 1.16f, 0.24f), null, new(0.6f, -0.6f, -0.4f)),
            LeftHand = new(new(-0.50f, 1.20f, 0.16f), null, new(-0.6f, -0.6f, -0.4f)),
        };
        if (part < 0.2f)
            return BodyPose.Blend(ready, hit, Numbers.Soft(part / 0.2f));

        var fall = Math.Clamp((part - 0.2f) / 0.5f, 0, 1);
        var body = BodyPose.Blend(hit, Lying, fall * fall);

        // The body bounces up a little.
        var bounce = part > 0.7f ? MathF.Sin((part - 0.7f) / 0.3f * MathF.PI) * 0.05f : 0;
        return body with { HipsMove = body.HipsMove + new Vector3(0, bounce, 0) };
    }

    /// <summary>A jump with both fists up, again and again.</summary>
    public static BodyPose Victory(float part)
    {
        var crouch = Keys.At(part, (0, 0), (0.16f, 1), (0.28f, 0), (0.56f, 0), (0.66f, 0.8f), (0.86f, 0), (1, 0));
        var air = part is > 0.26f and < 0.58f ? MathF.Sin((part - 0.26f) / 0.32f * MathF.PI) : 0;
        var up = Keys.At(part, (0, 0.55f), (0.16f, 0), (0.34f, 1), (0.6f, 1), (1, 0.55f));

        // An object in the right hand points up and away from the face.
        Limb Fist(int side) => new(
            Vector3.Lerp(new(0.40f * side, 0.96f, 0.18f), new(0.40f * side, 1.62f, 0.06f), up),
            side > 0 ? new(-68, 90, 0) : null,
            new(0.9f * side, -0.2f, 0.3f));

        Limb Foot(int side) => new(
            new((0.16f + 0.05f * air) * side, 0.12f + 0.34f * air + (side > 0 ? 0.10f * air : 0), side > 0 ? -0.14f * air : 0),
            new(34 * air, 12 * side, 0),
            new(0.2f * side, 0, 1));

        return new()
        {
            HipsMove = new(0, -0.17f * crouch - 0.02f + 0.36f * air, -0.04f * crouch),
            SpineTurn = new(16 * crouch - 6 * air, 0, 0),
            ChestTurn = new(8 * crouch - 8 * up, 6 * Keys.Wave(part), 0),
            HeadTurn = new(-10 * up, 0, 6 * Keys.Wave(part)),
            RightHand = Fist(1),
            LeftHand = Fist(-1),
            RightFoot = Foot(1),
            LeftFoot = Foot(-1),
            CapeTurn = new(30 * air, 0, 0),
            CoatTurn = new(24 * air, 0, 0),
            HairTurn = new(-24 * air + 16 * crouch, 0, 0),
        };
    }

    /// <summary>Shoulders down, a slow shake of the head.</summary>
    public static BodyPose Defeat(float part) => new()
    {
        HipsMove = new(0, -0.05f, 0),
        SpineTurn = new(12 + Keys.Wave(part), 0, 0),
        ChestTurn = new(16, 0, 0),
        HeadTurn = new(20, 16 * Keys.Wave(part, 2) * (part < 0.5f ? 1 : 0), 0),
        RightHand = new(new(0.30f, 0.70f, 0.14f), null, new(0.5f, 0, -1)),
        LeftHand = new(new(-0.30f, 0.70f, 0.14f), null, new(-0.5f, 0, -1)),
        CapeTurn = new(4, 0, 0),
    };

    /// <summary>At ease in the lobby, weight on one leg.</summary>
    public static BodyPose Stand(float part)
    {
        var breath = Keys.Wave(part, 2);
        var sway = Keys.Wave(part);
        return new()
        {
            HipsMove = new(0.035f + 0.01f * sway, -0.02f + 0.004f * breath, 0),
            HipsTurn = new(0, -6, 3),
            SpineTurn = new(0, 2, -3),
            ChestTurn = new(-2 - 1.6f * breath, 6, -2),
            HeadTurn = new(breath, -4 + 10 * sway, 2 * sway),
            RightHand = new(new(0.36f, 0.72f + 0.006f * breath, 0.08f), new(54, -8, 0), new(0.6f, 0, -1)),
            LeftHand = new(new(-0.24f, 0.90f + 0.005f * breath, 0.06f), null, new(-1, 0.2f, -0.3f)),
            RightFoot = new(new(0.15f, 0.12f, 0), new(0, 12, 0), Vector3.UnitZ),
            LeftFoot = new(new(-0.18f, 0.12f, 0.07f), new(0, -26, 0), new(-0.3f, 0, 1)),
            CapeTurn = new(3 + sway, 0, breath),
        };
    }

    /// <summary>On a seat of 0.45 m, leaning on one knee.</summary>
    public static BodyPose Sit(float part)
    {
        var breath = Keys.Wave(part, 2);
        var sway = Keys.Wave(part);
        return new()
        {
            HipsMove = new(0, -0.28f, 0),
            SpineTurn = new(12, 0, 0),
            ChestTurn = new(10 - 1.6f * breath, -8, 0),
            HeadTurn = new(-16 + breath, 8 + 10 * sway, 3 * sway),
            RightHand = new(new(0.22f, 0.72f, 0.38f), new(40, -30, 0), new(1, 0, -0.4f)),
            LeftHand = new(new(-0.18f, 0.70f, 0.34f), null, new(-1, 0, -0.4f)),
            RightFoot = new(new(0.20f, 0.12f, 0.42f), new(0, 10, 0), new(0.2f, 1, 1)),
            LeftFoot = new(new(-0.20f, 0.12f, 0.30f + 0.004f * sway), new(0, -14, 0), new(-0.2f, 1, 1)),
            CoatTurn = new(50, 0, 0),
        };
    }
}
