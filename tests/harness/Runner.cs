using Borvane.Engine;
using Borvane.Network;

namespace Borvane.Tests;

/// <summary>A figure that its owner moves, with prediction.</summary>
public sealed class Runner : NetworkComponent
{
    /// <summary>A figure that stands still until its speed is set.</summary>
    public static readonly Template Standing = Make(speed: 0, turn: 0);

    public static readonly Template Circling = Make(speed: 5, turn: 0.05f);

    private readonly InputPrediction<Steering, Vector3> prediction;
    private Vector3 lastAsked;
    private float angle;

    static Runner() => Codec<Steering>.Set(
        (to, steering) =>
        {
            to.WriteByte(steering.Speed);
            to.WriteSingle(steering.Angle);
            to.WriteUnsigned(steering.ReplicateTick);
        },
        from => new Steering { Speed = from.ReadByte(), Angle = from.ReadSingle(), ReplicateTick = from.ReadUInt32() });

    public Runner() => prediction = new(this);

    /// <summary>Metres a second; set by the owner.</summary>
    public byte Speed { get; set; }

    /// <summary>Radians a tick.</summary>
    public float Turn { get; init; }

    /// <summary>The number of corrections by more than a centimetre.</summary>
    public int Corrections { get; set; }

    /// <summary>
    /// The moment of the server that the owner saw in each of its ticks; on the server as the server knows it.
    /// </summary>
    public Dictionary<uint, ViewTick> Seen { get; } = [];

    protected override void Register(NetworkMembers members) => members.Add(prediction);

    protected override void Created() => Subscriptions.Add(World.Ticks.Ticked.Add(Tick, this));

    private static Template Make(byte speed, float turn) => new("runner", runner =>
    {
        runner.Add(new NetworkObject());
        runner.Add(new NetworkPose());
        runner.Add(new OwnerSmoothing { GraphicalRoot = runner.AddChild("visual") });
        runner.Add(new Runner { Speed = speed, Turn = turn });
    });

    private void Tick(double length)
    {
        if (!IsSpawned)
            return;

        if (IsServer)
        {
            if (prediction.TryTake(out var steering))
            {
                Seen[steering.ReplicateTick] = prediction.View;
                Simulate(steering, length);
                prediction.Correct(Position);
            }

            prediction.SendCorrection();
        }
        else if (IsOwner)
        {
            Reconcile(length);
            angle += Turn;
            var sent = prediction.Send(new Steering { Speed = Speed, Angle = angle }, Position != lastAsked);
            Seen[sent.ReplicateTick] = Time!.ViewTick;
            Simulate(sent, length);
            lastAsked = Position;
        }
    }

    private void Reconcile(double length)
    {
        var before = Position;
        if (!prediction.TryTakeCorrection(out var state))
            return;

        Position = state;
        foreach (var steering in prediction.Unconfirmed)
            Simulate(steering, length);

        if (Vector3.Distance(before, Position) > 0.01f)
            Corrections++;

        Get<OwnerSmoothing>()!.Corrected(before, Position);
    }

    private void Simulate(Steering steering, double length) =>
        Position += new Vector3(MathF.Sin(steering.Angle), 0, MathF.Cos(steering.Angle)) * (steering.Speed * (float)length);

    private struct Steering : IInputRecord<Steering>
    {
        public byte Speed;

        public float Angle;

        public uint ReplicateTick { get; set; }

        public readonly bool HoldsSameAs(in Steering other) => true;

        public readonly bool Equals(Steering other) => (Speed, Angle) == (other.Speed, other.Angle);
    }
}
