namespace Borvane.Network;

/// <summary>
/// Moves an object on all clients except its owner's to where the server has it, with a short delay, by interpolation between its
/// poses. Poses may get lost; the one in which it comes to rest is sent reliably.
/// </summary>
public sealed class NetworkPose : NetworkComponent
{
    private const int TicksToRest = 3;
    private const int Room = 16;

    private readonly RestingPlace rest;
    private readonly (uint Tick, PackedPose Pose)[] samples = new (uint, PackedPose)[Room];
    private int sampleCount;
    private PackedPose last;
    private PackedPose restingPlace;
    private int restingFor;
    private bool jumps;
    private bool isSeen;

    public NetworkPose() => rest = new(this);

    /// <summary>Missing poses don't prove that it rests, as they may have been lost: then it is interpolated across the gap.</summary>
    private bool IsAtRest => sampleCount > 0
        && (sampleCount == 1 || samples[sampleCount - 1].Pose == samples[sampleCount - 2].Pose || samples[sampleCount - 1].Pose == restingPlace);

    /// <summary>On the server: clients jump to the next pose instead of interpolating.</summary>
    public void Jump() => jumps = !jumps;

    /// <summary>Forgets all poses, because the object is reused at another place.</summary>
    public void Forget()
    {
        sampleCount = 0;
        restingFor = 0;
        last = default;
        restingPlace = default;
    }

    protected override void Register(NetworkMembers members) => members.Add(rest);

    protected override void ClientStarted() => isSeen = true;

    protected override void NetworkStopped()
    {
        isSeen = false;
        Forget();
    }

    /// <summary>The pose to send in this tick, if it moves or has just stopped.</summary>
    internal bool TryTake(out PackedPose pose)
    {
        pose = PackedPose.Of(Position, Rotation, jumps);
        if (pose != last)
        {
            last = pose;
            restingFor = 0;
            return true;
        }

        if (restingFor > TicksToRest)
            return false;

        if (restingFor++ == TicksToRest)
            rest.Set(pose);

        return true;
    }

    /// <summary>The object has come to rest. Ignored while it is being spawned: it came with its position, which is newer.</summary>
    internal void Rest(PackedPose pose)
    {
        if (!isSeen && !NetworkObject!.IsSceneObject)
            return;

        restingPlace = pose;

        // It was at rest one tick before this batch, and may have moved since.
        Add(Network!.Objects.BatchTick - 1, pose);
    }

    internal void Add(uint tick, PackedPose pose)
    {
        if (sampleCount > 0 && tick <= samples[sampleCount - 1].Tick)
        {
            Insert(tick, pose);
            return;
        }

        // After a rest it is interpolated from its resting place, starting one tick before the new pose.
        if (tick - samples[Math.Max(sampleCount - 1, 0)].Tick > TicksToRest && IsAtRest)
            Append(tick - 1, samples[sampleCount - 1].Pose);

        Append(tick, pose);
    }

    internal void Show(double tick)
    {
        if (sampleCount == 0)
            return;

        var next = 0;
        while (next < sampleCount && samples[next].Tick <= tick)
            next++;

        var to = samples[Math.Min(next, sampleCount - 1)];
        var from = samples[Math.Max(next - 1, 0)];
        if (to.Tick == from.Tick || to.Pose.Jumps != from.Pose.Jumps)
        {
            Place(from.Pose.Position, from.Pose.Angle);
            return;
        }

        var part = (float)Math.Clamp((tick - from.Tick) / (to.Tick - from.Tick), 0, 1);
        var turn = MathF.IEEERemainder(to.Pose.Angle - from.Pose.Angle, MathF.Tau);
        Place(Vector3.Lerp(from.Pose.Position, to.Pose.Position, part), from.Pose.Angle + turn * part);
    }

    private void Place(Vector3 position, float angle)
    {
        Object.Position = position;
        Object.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle);
    }

    private void Append(uint tick, PackedPose pose)
    {
        MakeRoom();
        samples[sampleCount++] = (tick, pose);
    }

    /// <summary>Drops the oldest sample when the buffer is full; returns by how many places the others moved.</summary>
    private int MakeRoom()
    {
        if (sampleCount < Room)
            return 0;

        Array.Copy(samples, 1, samples, 0, --sampleCount);
        return 1;
    }

    /// <summary>Inserts a sample that arrived out of order.</summary>
    private void Insert(uint tick, PackedPose pose)
    {
        var place = sampleCount;
        while (place > 0 && samples[place - 1].Tick > tick)
            place--;

        if (place == 0 || samples[place - 1].Tick == tick)
            return;

        place -= MakeRoom();
        Array.Copy(samples, place, samples, place + 1, sampleCount - place);
        samples[place] = (tick, pose);
        sampleCount++;
    }
}
