namespace Borvane.Animation;

/// <summary>Poses of the moves that use the whole body.</summary>
internal static class Moves
{
    /// <summary>Rolls forward, curled up, and stands up again.</summary>
    public static BodyPose Roll(BodyPose ready, float part)
    {
        var tucked = Keys.At(part, (0, 0), (0.22f, 1), (0.72f, 1), (1, 0));
        var ball = new BodyPose
        {
            SpineTurn = new(38, 0, 0),
            ChestTurn = new(30, 0, 0),
            HeadTurn = new(34, 0, 0),
            RightHand = new(new(0.20f, 0.74f, 0.34f), null, new(1, 0, -0.2f)),
            LeftHand = new(new(-0.20f, 0.74f, 0.34f), null, new(-1, 0, -0.2f)),
        };
        var body = BodyPose.Blend(ready, ball, tucked);
        var turn = Keys.At(part, (0, 0), (0.14f, 24), (0.8f, 352), (1, 360));
        var hips = new Vector3(0, -0.46f * tucked, 0);
        return body with
        {
            HipsMove = hips,
            HipsTurn = new(turn, 0, 0),
            RightFoot = Tuck(ready.RightFoot, 0.13f, turn, hips, tucked),
            LeftFoot = Tuck(ready.LeftFoot, -0.13f, turn, hips, tucked),
            RightHand = Around(body.RightHand, turn, hips, tucked),
            LeftHand = Around(body.LeftHand, turn, hips, tucked),
            CapeTurn = new(20 * tucked, 0, 0),
            CoatTurn = new(30 * tucked, 0, 0),
        };
    }

    /// <summary>Shoulder first, with quick, heavy steps.</summary>
    public static BodyPose Charge(float part)
    {
        var body = new BodyPose
        {
            ChestTurn = new(18, -34, 0),
            HeadTurn = new(-24, 34, 0),
            RightHand = new(new(0.20f, 1.02f, 0.34f), null, new(1, 0.2f, 0.6f)),
            LeftHand = new(new(-0.30f, 0.86f, -0.16f), null, new(-0.6f, 0.3f, -1)),
        };
        var run = Gait.Run(body, part, 0, 1.9f);
        return run with
        {
            HipsMove = run.HipsMove + new Vector3(0, -0.05f, 0.06f),
            SpineTurn = run.SpineTurn + new Vector3(20, 0, 0),
            CapeTurn = new(75, 0, 4 * Keys.Wave(part)),
        };
    }

    /// <summary>One long leap, low over the ground.</summary>
    public static BodyPose Dash(float part)
    {
        var reach = Keys.At(part, (0, 0.4f), (0.3f, 1), (1, 0.8f));
        return new()
        {
            HipsMove = new(0, -0.16f, 0.10f),
            HipsTurn = new(26 * reach, 0, 0),
            SpineTurn = new(14 * reach, 0, 0),
            ChestTurn = new(6, 0, 0),
            HeadTurn = new(-38 * reach, 0, 0),
            RightHand = new(new(0.42f, 0.92f, -0.34f * reach), null, new(0.5f, 0.6f, -0.3f)),
            LeftHand = new(new(-0.42f, 0.92f, -0.34f * reach), null, new(-0.5f, 0.6f, -0.3f)),
            RightFoot = new(new(0.12f, 0.22f, 0.36f * reach), new(-10, 0, 0), Vector3.UnitZ),
            LeftFoot = new(new(-0.13f, 0.34f, -0.52f * reach), new(70, 0, 0), Vector3.UnitZ),
            CapeTurn = new(64 * reach, 0, 0),
            CoatTurn = new(50 * reach, 0, 0),
            HairTurn = new(40 * reach, 0, 0),
        };
    }

    /// <summary>Boots first through the air.</summary>
    public static BodyPose Kick(float part)
    {
        var flight = Keys.At(part, (0, 0), (0.18f, 1), (0.8f, 1), (1, 0.5f));
        return new()
        {
            HipsMove = new(0, -0.08f + 0.34f * flight, 0.04f),
            HipsTurn = new(-38 * flight, -24 * flight, 0),
            SpineTurn = new(12 * flight, 8 * flight, 0),
            HeadTurn = new(22 * flight, 16 * flight, 0),
            RightHand = new(new(0.44f, 1.22f, -0.30f), null, new(0.4f, -0.4f, -0.6f)),
            LeftHand = new(new(-0.34f, 1.30f, 0.20f), null, new(-1, -0.4f, 0)),
            RightFoot = new(Vector3.Lerp(new(0.14f, 0.2f, 0), new(0.08f, 1.02f, 0.74f), flight), new(-86 * flight, 0, 0), new(0.2f, 1, 0.3f)),
            LeftFoot = new(Vector3.Lerp(new(-0.14f, 0.12f, 0), new(-0.12f, 0.84f, 0.18f), flight), new(10 * flight, 0, 0), new(-0.3f, 1, 0.6f)),
            CapeTurn = new(60 * flight, 0, 0),
            CoatTurn = new(30 * flight, 0, 0),
            HairTurn = new(30 * flight, 0, 0),
        };
    }

    /// <summary>Hit in the belly: the middle goes first, arms and legs trail.</summary>
    public static BodyPose KnockBack(float part)
    {
        var bent = Keys.At(part, (0, 0.3f), (0.16f, 1), (0.7f, 0.8f), (1, 0.5f));
        return new()
        {
            HipsMove = new(0, 0.02f + 0.10f * bent, -0.14f * bent),
            HipsTurn = new(-16 * bent, 0, 0),
            SpineTurn = new(34 * bent, 0, 0),
            ChestTurn = new(20 * bent, 0, 0),
            HeadTurn = new(16 * bent, 0, 6 * Keys.Wave(part, 2)),
            RightHand = new(new(0.34f, 1.02f, 0.50f * bent), null, new(1, -0.3f, 0)),
            LeftHand = new(new(-0.34f, 1.10f, 0.50f * bent), null, new(-1, -0.3f, 0)),
            RightFoot = new(new(0.18f, 0.20f + 0.16f * bent, 0.44f * bent), new(-30 * bent, 12, 0), new(0.2f, 0.6f, 1)),
            LeftFoot = new(new(-0.18f, 0.16f + 0.08f * bent, 0.34f * bent), new(-20 * bent, -12, 0), new(-0.2f, 0.6f, 1)),
            CapeTurn = new(-10 * bent, 0, 0),
        };
    }

    /// <summary>Dazed: the body hangs and sways in circles.</summary>
    public static BodyPose Stun(float part)
    {
        var side = Keys.Wave(part);
        var ahead = Keys.Wave(part, from: 0.25f);
        return new()
        {
            HipsMove = new(0.05f * side, -0.09f, 0.03f * ahead),
            HipsTurn = new(0, 6 * side, -4 * side),
            SpineTurn = new(12 + 6 * ahead, 0, -8 * side),
            ChestTurn = new(8, 0, -6 * side),
            HeadTurn = new(10 + 14 * ahead, 0, -18 * side),
            RightHand = new(new(0.32f + 0.05f * side, 0.72f, 0.16f + 0.05f * ahead), null, new(0.5f, 0, -1)),
            LeftHand = new(new(-0.32f + 0.05f * side, 0.72f, 0.16f - 0.05f * ahead), null, new(-0.5f, 0, -1)),
            RightFoot = new(new(0.20f, 0.12f, -0.04f), new(0, 18, 0), new(0.1f, 0, 1)),
            LeftFoot = new(new(-0.20f, 0.12f, 0.06f), new(0, -14, 0), new(0.1f, 0, 1)),
            CapeTurn = new(4, 0, 8 * side),
            HairTurn = new(10 * ahead, 0, 14 * side),
        };
    }

    private static Limb Tuck(Limb foot, float side, float turn, Vector3 hips, float tucked)
    {
        var drawn = Around(new(new(side, 0.50f, 0.26f), new(30, 0, 0), new(0, 1, 1)), turn, hips, 1);
        return Limb.Blend(foot, drawn, tucked) with { Bend = Vector3.Lerp(foot.Bend, drawn.Bend, MathF.Min(1, tucked * 2)) };
    }

    /// <summary>Rotates a limb with the hips.</summary>
    private static Limb Around(Limb limb, float turn, Vector3 hips, float amount)
    {
        var center = Body.Skeleton.Bones[Body.Hips].Pivot;
        var rotation = Rotations.FromEuler(new(turn, 0, 0));
        var place = center + hips + Vector3.Transform(limb.Place - center, rotation);
        return new(
            Vector3.Lerp(limb.Place, place, amount),
            limb.Turn is { } own ? own + new Vector3(turn * amount, 0, 0) : null,
            Vector3.Lerp(limb.Bend, Vector3.Transform(limb.Bend, rotation), amount));
    }
}
