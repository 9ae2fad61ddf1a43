namespace Borvane.Animation;

/// <summary>The bones that all characters have.</summary>
public static class Body
{
    public const int Hips = 0, Spine = 1, Chest = 2, Head = 3;
    public const int RightArm = 4, RightForearm = 5, RightHand = 6;
    public const int LeftArm = 7, LeftForearm = 8, LeftHand = 9;
    public const int RightLeg = 10, RightShin = 11, RightFoot = 12;
    public const int LeftLeg = 13, LeftShin = 14, LeftFoot = 15;

    /// <summary>Clothes and hair, which hang from shoulders, waist and head and lag behind.</summary>
    public const int Cape = 16, Coat = 17, Hair = 18;

    public const string RightWeaponPivot = "RightWeapon";
    public const string LeftWeaponPivot = "LeftWeapon";

    public static readonly Skeleton Skeleton = new(
        new("Hips", -1, new(0, 0.84f, 0)),
        new("Spine", Hips, new(0, 0.92f, 0)),
        new("Chest", Spine, new(0, 1.04f, 0)),
        new("Head", Chest, new(0, 1.30f, 0)),
        new("RightArm", Chest, new(0.29f, 1.20f, 0)),
        new("RightForearm", RightArm, new(0.33f, 0.93f, 0)),
        new("RightHand", RightForearm, new(0.34f, 0.68f, 0)),
        new("LeftArm", Chest, new(-0.29f, 1.20f, 0)),
        new("LeftForearm", LeftArm, new(-0.33f, 0.93f, 0)),
        new("LeftHand", LeftForearm, new(-0.34f, 0.68f, 0)),
        new("RightLeg", Hips, new(0.13f, 0.80f, 0)),
        new("RightShin", RightLeg, new(0.14f, 0.46f, 0)),
        new("RightFoot", RightShin, new(0.14f, 0.12f, 0)),
        new("LeftLeg", Hips, new(-0.13f, 0.80f, 0)),
        new("LeftShin", LeftLeg, new(-0.14f, 0.46f, 0)),
        new("LeftFoot", LeftShin, new(-0.14f, 0.12f, 0)),
        new("Cape", Chest, new(0, 1.24f, -0.16f)),
        new("Coat", Hips, new(0, 0.86f, -0.10f)),
        new("Hair", Head, new(0, 1.60f, -0.18f)));

    /// <summary>A held object continues the line of the forearm: in a hanging arm it points to the ground.</summary>
    public static readonly Vector3 HeldTurn = new(90, 0, 0);

    /// <summary>The position of a held object in each hand.</summary>
    public static readonly Pivot[] Pivots =
        [new(RightWeaponPivot, RightHand, new(0.34f, 0.62f, 0), HeldTurn), new(LeftWeaponPivot, LeftHand, new(-0.34f, 0.62f, 0), HeldTurn)];

    /// <summary>All bones from the waist up.</summary>
    public static readonly ulong UpperBones = Skeleton.From(Spine);
}
