namespace Borvane.Animation;

/// <summary>
/// Running legs. A foot on the ground moves back exactly as fast as the body moves forward, so that feet don't slide at any
/// speed. A clip is one stride, and plays faster for a faster character.
/// </summary>
internal static class Gait
{
    /// <summary>The part of a stride in which a foot is on the ground.</summary>
    private const float Standing = 0.32f;

    /// <summary>A body that runs, with the arms of a given pose.</summary>
    /// <param name="degrees">The direction in which it runs, relative to where it looks: 90 is to the right.</param>
    /// <param name="stride">Metres until the same foot is on the ground again.</param>
    public static BodyPose Run(BodyPose arms, float part, float degrees, float stride)
    {
        var (x, z) = MathF.SinCos(float.DegreesToRadians(degrees));
        var way = new Vector3(x, 0, z);

        // Hips and knees turn halfway to the direction of the run; the chest keeps facing its target.
        var hips = 42 * x * (z < -0.5f ? -1 : 1);
        var swing = Keys.Wave(part, from: 0.25f - Standing / 2);
        var bob = Keys.Wave(part, 2, 0.25f - Standing);
        var lean = new Vector3(9 * z, 0, -7 * x);
        return arms with
        {
            HipsMove = new(0, -0.075f - 0.035f * bob, 0),
            HipsTurn = new(4 * z, hips + 9 * swing * z, 4 * swing),
            SpineTurn = lean + new Vector3(0, -hips * 0.5f - 7 * swing * z, -2 * swing),
            ChestTurn = arms.ChestTurn + new Vector3(0, -hips * 0.5f - 6 * swing * z, -2 * swing),
            HeadTurn = arms.HeadTurn + new Vector3(-9 * z, 4 * swing * z, 5 * x),
            RightFoot = Step(0.10f, part, way, stride, hips),
            LeftFoot = Step(-0.10f, part + 0.5f, way, stride, hips),
            CapeTurn = new(30 * MathF.Max(z, 0.3f) + 7 * bob, 4 * swing, 6 * swing),
            CoatTurn = new(26 * MathF.Max(z, 0.2f) + 8 * bob, 0, 5 * swing),
            HairTurn = new(26 * MathF.Max(z, 0.2f) - 12 * bob, 0, 8 * swing),
        };
    }

    private static Limb Step(float side, float part, Vector3 way, float stride, float yaw)
    {
        part -= MathF.Floor(part);
        var reach = stride * Standing / 2;
        float along, lift, pitch;
        if (part < Standing)
        {
            // The heel leaves the ground before the toes do.
            var gone = part / Standing;
            along = reach - stride * part;
            pitch = Keys.At(gone, (0, -14), (0.25f, 0), (0.55f, 0), (1, 38));
            lift = 0.15f * MathF.Sin(float.DegreesToRadians(MathF.Max(pitch, 0)));
        }
        else
        {
            var gone = (part - Standing) / (1 - Standing);
            along = float.Lerp(-reach, reach, Numbers.Soft(gone));
            lift = Keys.At(gone, (0, 0.092f), (0.35f, 0.34f), (0.75f, 0.12f), (1, 0));
            pitch = Keys.At(gone, (0, 38), (0.3f, 70), (0.8f, -10), (1, -14));
        }

        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(yaw));
        pitch *= Vector3.Dot(way, new(sin, 0, cos));
        return new(new Vector3(side, 0.12f + lift, 0) + way * along, new(pitch, yaw, 0), new(sin, 0.15f, cos));
    }
}
