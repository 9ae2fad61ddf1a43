namespace Borvane.Animation;

/// <summary>Converts a <see cref="BodyPose"/> to the rotations of bones, with inverse kinematics for arms and legs.</summary>
internal readonly ref struct BodySolver(Span<BonePose> pose, Span<Quaternion> turns, Span<Vector3> places)
{
    private readonly Span<BonePose> pose = pose;
    private readonly Span<Quaternion> turns = turns;
    private readonly Span<Vector3> places = places;

    public static void Solve(BodyPose body, Span<BonePose> pose)
    {
        Span<Quaternion> turns = stackalloc Quaternion[pose.Length];
        Span<Vector3> places = stackalloc Vector3[pose.Length];
        new BodySolver(pose, turns, places).Solve(body);
    }

    private void Solve(BodyPose body)
    {
        Set(Body.Hips, new BonePose(Rotations.FromEuler(body.HipsTurn), body.HipsMove));
        Set(Body.Spine, body.SpineTurn);
        Set(Body.Chest, body.ChestTurn);
        Set(Body.Head, body.HeadTurn);
        Set(Body.Cape, body.CapeTurn);
        Set(Body.Coat, body.CoatTurn);
        Set(Body.Hair, body.HairTurn);
        Reach(Body.RightArm, body.RightHand, -Vector3.UnitZ, Body.HeldTurn, body.HandsFollow);
        Reach(Body.LeftArm, body.LeftHand, -Vector3.UnitZ, Body.HeldTurn, body.HandsFollow);
        Reach(Body.RightLeg, body.RightFoot, Vector3.UnitZ, Vector3.Zero, 0);
        Reach(Body.LeftLeg, body.LeftFoot, Vector3.UnitZ, Vector3.Zero, 0);
    }

    /// <summary>Bends a limb of two bones so that the third one, its end, is where it should be.</summary>
    private void Reach(int upper, in Limb limb, Vector3 restBend, Vector3 restTurn, float follow)
    {
        var joint = upper + 1;
        var end = upper + 2;
        var parent = Body.Skeleton.Bones[upper].Parent;
        var going = Quaternion.Slerp(Quaternion.Identity, turns[parent], follow);
        var target = Vector3.Lerp(limb.Place, Carry(parent, limb.Place), follow);
        var bend = Vector3.Transform(limb.Bend, going);

        var from = Carry(parent, PivotOf(upper));
        var first = PivotOf(joint) - PivotOf(upper);
        var second = PivotOf(end) - PivotOf(joint);
        var (a, b) = (first.Length(), second.Length());
        var way = Vector3.Normalize(target - from);
        var distance = Math.Clamp(Vector3.Distance(target, from), MathF.Abs(a - b) + 0.01f, (a + b) * 0.998f);
        var along = (a * a - b * b + distance * distance) / (2 * distance);
        var side = Vector3.Normalize(bend - way * Vector3.Dot(bend, way));
        var middle = way * along + side * MathF.Sqrt(MathF.Max(0, a * a - along * along));

        SetSeen(upper, Between(first, restBend, middle, side));
        SetSeen(joint, Between(second, restBend, way * distance - middle, side));
        SetSeen(end, limb.Turn is { } turn
            ? going * Rotations.FromEuler(turn) * Quaternion.Conjugate(Rotations.FromEuler(restTurn))
            : turns[joint]);
    }

    /// <summary>Sets a bone's rotation, given in the character's space.</summary>
    private void SetSeen(int bone, Quaternion turn) =>
        Set(bone, new BonePose(Quaternion.Normalize(Quaternion.Conjugate(turns[Body.Skeleton.Bones[bone].Parent]) * turn), default));

    private void Set(int bone, Vector3 degrees) => Set(bone, new BonePose(Rotations.FromEuler(degrees), default));

    private void Set(int bone, in BonePose own)
    {
        pose[bone] = own;
        var parent = Body.Skeleton.Bones[bone].Parent;
        var pivot = PivotOf(bone) + own.Move;
        places[bone] = parent < 0 ? pivot : Carry(parent, pivot);
        turns[bone] = parent < 0 ? own.Turn : turns[parent] * own.Turn;
    }

    /// <summary>Returns where a point of the rest pose is after it has moved with a bone.</summary>
    private Vector3 Carry(int bone, Vector3 place) => places[bone] + Vector3.Transform(place - PivotOf(bone), turns[bone]);

    private static Vector3 PivotOf(int bone) => Body.Skeleton.Bones[bone].Pivot;

    private static Quaternion Between(Vector3 from, Vector3 fromSide, Vector3 to, Vector3 toSide) =>
        Rotations.Look(to, toSide) * Quaternion.Conjugate(Rotations.Look(from, fromSide));
}
