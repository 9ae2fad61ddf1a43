using Borvane.Network;

namespace Borvane.Bench;

/// <summary>Runs in circles, predicted by its owner.</summary>
internal sealed class CircleRunner : NetworkComponent
{
    private const float Speed = 5;
    private readonly RecordRoad<Steering, Vector3> road;
    private float angle;

    public CircleRunner() => road = new(this);

    /// <summary>Corrections that moved the figure by more than a centimetre.</summary>
    public int Corrections { get; set; }

    public static void RegisterCodec() => Codec<Steering>.Set(
        (to, steering) =>
        {
            to.WriteSingle(steering.Angle);
            to.WriteUnsigned(steering.ReplicateTick);
        },
        from => new Steering { Angle = from.ReadSingle(), ReplicateTick = from.ReadUInt32() });

    protected override void Register(NetworkMembers members) => members.Add(road);

    protected override void Created() => Subscriptions.Add(World.Ticks.Ticked.Add(Tick, this));

    private void Tick(double length)
    {
        if (!IsSpawned)
            return;

        if (IsServer)
        {
            if (road.TryTake(out var steering))
            {
                Simulate(steering, length);
                road.Correct(Position);
            }

            road.SendCorrection();
        }
        else if (IsOwner)
        {
            Reconcile(length);
            angle += 0.05f;
            Simulate(road.Send(new Steering { Angle = angle }, true), length);
        }
    }

    private void Reconcile(double length)
    {
        var before = Position;
        if (!road.TryTakeCorrection(out var state))
            return;

        Position = state;
        foreach (var steering in road.Unconfirmed)
            Simulate(steering, length);

        if (Vector3.Distance(before, Position) > 0.01f)
            Corrections++;
    }

    private void Simulate(Steering steering, double length) =>
        Position += new Vector3(MathF.Sin(steering.Angle), 0, MathF.Cos(steering.Angle)) * Speed * (float)length;

    private struct Steering : IInputRecord<Steering>
    {
        public float Angle;

        public uint ReplicateTick { get; set; }

        public readonly bool Equals(Steering other) => Angle == other.Angle;
    }
}
