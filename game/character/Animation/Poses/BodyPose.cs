namespace Borvane.Animation;

/// <summary>The target of a hand or a foot, at its wrist or ankle. Elbow and knee follow.</summary>
/// <param name="Turn">
/// In degrees: x down, y to the right, z about forward. For a hand, the direction of the object in it; null continues the line of
/// the forearm.
/// </param>
/// <param name="Bend">The side to which elbow or knee points.</param>
public readonly record struct Limb(Vector3 Place, Vector3? Turn, Vector3 Bend)
{
    public static Limb Blend(in Limb from, in Limb to, float part) => new(
        Vector3.Lerp(from.Place, to.Place, part),
        from.Turn is { } turn && to.Turn is { } next ? Vector3.Lerp(turn, next, part) : part < 0.5f ? from.Turn : to.Turn,
        Vector3.Lerp(from.Bend, to.Bend, part));
}

/// <summary>
/// A pose described by the bend of the back and the places of hands and feet. Places are metres in the character's own space,
/// turns are degrees. By default the character stands at rest.
/// </summary>
public sealed record BodyPose
{
    public Vector3 HipsMove { get; init; }

    public Vector3 HipsTurn { get; init; }

    public Vector3 SpineTurn { get; init; }

    public Vector3 ChestTurn { get; init; }

    public Vector3 HeadTurn { get; init; }

    public Vector3 CapeTurn { get; init; }

    public Vector3 CoatTurn { get; init; }

    public Vector3 HairTurn { get; init; }

    public Limb RightHand { get; init; } = new(new(0.34f, 0.68f, 0), null, new(0.3f, -0.2f, -1));

    public Limb LeftHand { get; init; } = new(new(-0.34f, 0.68f, 0), null, new(-0.3f, -0.2f, -1));

    public Limb RightFoot { get; init; } = new(new(0.14f, 0.12f, 0), Vector3.Zero, Vector3.UnitZ);

    public Limb LeftFoot { get; init; } = new(new(-0.14f, 0.12f, 0), Vector3.Zero, Vector3.UnitZ);

    /// <summary>
    /// How far the hands go along with the chest, 0 to 1. Hands that aim stay where they are while the body moves.
    /// </summary>
    public float HandsFollow { get; init; }

    public static BodyPose Blend(BodyPose from, BodyPose to, float part) => new()
    {
        HipsMove = Vector3.Lerp(from.HipsMove, to.HipsMove, part),
        HipsTurn = Vector3.Lerp(from.HipsTurn, to.HipsTurn, part),
        SpineTurn = Vector3.Lerp(from.SpineTurn, to.SpineTurn, part),
        ChestTurn = Vector3.Lerp(from.ChestTurn, to.ChestTurn, part),
        HeadTurn = Vector3.Lerp(from.HeadTurn, to.HeadTurn, part),
        CapeTurn = Vector3.Lerp(from.CapeTurn, to.CapeTurn, part),
        CoatTurn = Vector3.Lerp(from.CoatTurn, to.CoatTurn, part),
        HairTurn = Vector3.Lerp(from.HairTurn, to.HairTurn, part),
        RightHand = Limb.Blend(from.RightHand, to.RightHand, part),
        LeftHand = Limb.Blend(from.LeftHand, to.LeftHand, part),
        RightFoot = Limb.Blend(from.RightFoot, to.RightFoot, part),
        LeftFoot = Limb.Blend(from.LeftFoot, to.LeftFoot, part),
        HandsFollow = float.Lerp(from.HandsFollow, to.HandsFollow, part),
    };
}
