namespace Borvane.Client.Match;

/// <summary>A runner to look at, with a simple gait.</summary>
public static class Figure
{
    private static readonly Skeleton Bones = new(
        new("Hips", -1, new(0, 0.95f, 0)), new("Chest", 0, new(0, 1.05f, 0)), new("Head", 1, new(0, 1.50f, 0)),
        new("ArmR", 1, new(0.34f, 1.38f, 0)), new("HandR", 3, new(0.36f, 1.08f, 0)),
        new("ArmL", 1, new(-0.34f, 1.38f, 0)), new("HandL", 5, new(-0.36f, 1.08f, 0)),
        new("LegR", 0, new(0.15f, 0.92f, 0)), new("FootR", 7, new(0.15f, 0.50f, 0)),
        new("LegL", 0, new(-0.15f, 0.92f, 0)), new("FootL", 9, new(-0.15f, 0.50f, 0)));

    public static readonly Model Model = Build();

    public static void Pose(ModelView view, float time, float run)
    {
        Span<BonePose> pose = stackalloc BonePose[Bones.Bones.Length];
        var swing = MathF.Sin(time) * run;
        var lift = MathF.Cos(time) * run;
        ReadOnlySpan<Vector3> turns =
        [
            new(0.10f * run, 0, 0), new(0.08f * run, swing * 0.12f, 0), new(-0.12f * run, 0, 0),
            new(-0.80f + swing * 0.1f, 0, 0), new(-0.75f, -0.25f, 0),
            new(-0.95f + swing * 0.1f, 0.2f, 0), new(-0.65f, 0.75f, 0),
            new(-swing * 0.85f, 0, 0), new(MathF.Max(0, lift) * 1.1f + 0.15f * run, 0, 0),
            new(swing * 0.85f, 0, 0), new(MathF.Max(0, -lift) * 1.1f + 0.15f * run, 0, 0),
        ];
        for (var i = 0; i < pose.Length; i++)
            pose[i] = new(Quaternion.CreateFromYawPitchRoll(turns[i].Y, turns[i].X, turns[i].Z), i == 0 ? new(0, 0.05f * MathF.Cos(time * 2) * run, 0) : default);

        view.Pose(pose);
    }

    private static Model Build()
    {
        var mesh = new MeshBuilder();
        var (skin, dark, light) = (Color.Hex(0xF0B48A), Color.Hex(0x39414F), Color.Hex(0xF1E9D8));
        void Part(int bone, Vector3 center, Vector3 size, float radius, Color color, byte tint = 0)
        {
            mesh.Follow(bone);
            (mesh.Color, mesh.Surface) = (color, new(Tint: tint));
            mesh.Cushion(center, size, radius);
        }

        void Limb(int upper, Vector3 top, float length, float width, Color color)
        {
            var joint = Bones.Bones[upper + 1].Pivot.Y;
            mesh.Bones = place => BoneWeights.Between(upper, upper + 1, (joint + 0.07f - place.Y) / 0.14f);
            (mesh.Color, mesh.Surface) = (color, default);
            mesh.Cushion(top - new Vector3(0, length * 0.25f, 0), new(width, length * 0.5f + 0.06f, width), width * 0.42f);
            mesh.Cushion(top - new Vector3(0, length * 0.75f, 0), new(width * 0.92f, length * 0.5f + 0.04f, width * 0.92f), width * 0.40f);
        }

        Part(0, new(0, 0.95f, 0), new(0.46f, 0.26f, 0.32f), 0.10f, dark);
        Part(1, new(0, 1.24f, 0), new(0.60f, 0.48f, 0.38f), 0.14f, Color.White, 255);
        Part(1, new(0, 1.26f, -0.24f), new(0.38f, 0.38f, 0.20f), 0.07f, light);
        Part(1, new(0, 1.05f, 0), new(0.53f, 0.08f, 0.39f), 0.03f, Color.Hex(0x8A5A2B));
        Part(2, new(0, 1.72f, 0.02f), new(0.44f, 0.43f, 0.42f), 0.18f, skin);
        Part(2, new(0, 1.85f, -0.01f), new(0.50f, 0.26f, 0.49f), 0.12f, Color.White, 255);
        Part(2, new(0, 1.76f, 0.21f), new(0.36f, 0.12f, 0.10f), 0.04f, Color.Hex(0x1C2533));
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        {
            var (arm, leg) = side > 0 ? (3, 7) : (5, 9);
            Limb(arm, new(0.36f * side, 1.42f, 0), 0.62f, 0.17f, skin);
            Part(arm, new(0.38f * side, 1.41f, 0), new(0.25f, 0.21f, 0.27f), 0.09f, light);
            Part(arm + 1, new(0.36f * side, 0.80f, 0.02f), new(0.18f, 0.18f, 0.20f), 0.08f, dark);
            Limb(leg, new(0.15f * side, 0.92f, 0), 0.80f, 0.21f, dark);
            Part(leg + 1, new(0.15f * side, 0.09f, 0.05f), new(0.23f, 0.18f, 0.37f), 0.08f, light);
        }

        mesh.Follow(4);
        (mesh.Color, mesh.Surface) = (Color.Hex(0x2A2F3A), new(Gloss: 180));
        mesh.Box(new(0.36f, 0.68f, 0.10f), new(0.10f, 0.66f, 0.14f));
        mesh.Color = Color.Hex(0xFFA030);
        mesh.Box(new(0.36f, 0.34f, 0.10f), new(0.07f, 0.20f, 0.07f));
        return new Model("Figure", mesh.Build()) { Skeleton = Bones };
    }
}
