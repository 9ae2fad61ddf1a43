namespace Borvane.Animation;

/// <summary>The poses of an overarm throw.</summary>
internal static class Hurl
{
    private static readonly BodyPose Stand = new()
    {
        HipsMove = new(0, -0.05f, 0),
        RightFoot = new(new(0.18f, 0.12f, -0.20f), new(0, 40, 0), new(0.5f, 0, 1)),
        LeftFoot = new(new(-0.15f, 0.12f, 0.20f), new(0, -4, 0), Vector3.UnitZ),
    };

    public static readonly BodyPose Cocked = Stand with
    {
        HipsMove = new(0, -0.06f, -0.05f),
        SpineTurn = new(-6, 12, 0),
        ChestTurn = new(-6, 30, 0),
        HeadTurn = new(4, -40, 0),
        RightHand = new(new(0.40f, 1.42f, -0.22f), new(-60, 0, 0), new(1, -0.5f, -0.4f)),
        LeftHand = new(new(-0.16f, 1.24f, 0.42f), null, new(-1, -0.4f, 0)),
    };

    public static readonly BodyPose Released = Stand with
    {
        HipsMove = new(0, -0.06f, 0.06f),
        SpineTurn = new(10, -10, 0),
        ChestTurn = new(10, -26, 0),
        HeadTurn = new(-14, 34, 0),
        RightHand = new(new(0.14f, 1.40f, 0.42f), Vector3.Zero, new(1, -0.4f, -0.2f)),
        LeftHand = new(new(-0.36f, 0.92f, -0.02f), null, new(-1, 0, -0.5f)),
    };

    public static readonly BodyPose Followed = Released with
    {
        SpineTurn = new(16, -12, 0),
        ChestTurn = new(14, -32, 0),
        HeadTurn = new(-22, 40, 0),
        RightHand = new(new(-0.08f, 0.92f, 0.40f), new(50, -20, 0), new(1, -0.2f, -0.2f)),
    };
}
