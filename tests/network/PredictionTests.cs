using Borvane.Engine;
using Borvane.Network;

namespace Borvane.Tests.Network;

public sealed class PredictionTests
{
    private static readonly Template Runner = new("runner", runner =>
    {
        runner.Add(new NetworkObject());
        runner.Add(new NetworkPose());
        runner.Add(new OwnerSmoothing { GraphicalRoot = runner.AddChild("visual") });
        runner.Add(new Legs());
    });

    static PredictionTests() => Codec<Push>.Set(
        (to, push) =>
        {
            to.WriteSingle(push.Speed);
            to.WriteUnsigned(push.ReplicateTick);
        },
        from => new Push { Speed = from.ReadSingle(), ReplicateTick = from.ReadUInt32() });

    [Fact]
    public void The_owner_runs_at_once_and_is_where_the_server_has_it()
    {
        using var match = new TestMatch(clients: 2, roundTrip: 150, loss: 0.05, jitter: 10, templates: [Runner]);
        var (server, own, other) = Spawn(match);
        match.Run(2);

        own.Speed = 5;
        var start = own.Position;
        match.Run(0.1);
        Assert.InRange(Vector3.Distance(start, own.Position), 0.3f, 0.7f);

        match.Run(4);
        own.Speed = 0;
        match.Run(2);
        Assert.True(Vector3.Distance(server.Position, own.Position) < 0.01f, $"{server.Position} {own.Position}");
        Assert.True(Vector3.Distance(server.Position, other.Position) < 0.01f, $"{server.Position} {other.Position}");
        Assert.InRange(own.Corrections, 0, 2);
        Assert.Empty(match.Troubles);
    }

    [Fact]
    public void A_push_on_the_server_reaches_the_owner_without_a_visible_jump()
    {
        using var match = new TestMatch(clients: 1, roundTrip: 150, loss: 0.05, templates: [Runner]);
        var (server, own, _) = Spawn(match);
        own.Speed = 5;
        match.Run(2);

        match.Server.World.Run(() => server.Position += Vector3.UnitX);
        var visual = own.Object.Find("visual")!;
        var last = visual.Position;
        for (var i = 0; i < 120; i++)
        {
            match.Step();
            Assert.InRange(Vector3.Distance(last, visual.Position), 0.02f, 0.55f);
            last = visual.Position;
        }

        own.Speed = 0;
        match.Run(1);
        Assert.Equal(1, own.Position.X, 0.01);
        Assert.True(Vector3.Distance(own.Position, visual.Position) < 0.01f);
    }

    [Fact]
    public void Others_are_seen_to_run_evenly_and_stop_where_they_stopped()
    {
        using var match = new TestMatch(clients: 2, roundTrip: 150, loss: 0.05, jitter: 15, duplicates: 0.05, templates: [Runner]);
        var (server, own, other) = Spawn(match);
        match.Run(2);
        own.Speed = 6;
        match.Run(1);
        var last = other.Position;
        for (var i = 0; i < 300; i++)
        {
            match.Step();
            Assert.InRange(Vector3.Distance(last, other.Position), 0.04f, 0.17f);
            last = other.Position;
        }

        own.Speed = 0;
        match.Run(1);
        Assert.True(Vector3.Distance(server.Position, other.Position) < 0.01f);
    }

    private static (Legs Server, Legs Own, Legs Other) Spawn(TestMatch match)
    {
        var legs = match.Server.World.Run(() =>
        {
            var made = match.Server.Objects.Make(Runner);
            match.Server.Objects.Spawn(made, match.Server.Server.Clients[0]);
            return made.Get<Legs>()!;
        });
        match.Run(0.5);
        return (legs, TestMatch.On<Legs>(match.Clients[0], legs), TestMatch.On<Legs>(match.Clients[^1], legs));
    }

    private struct Push : IInputRecord<Push>
    {
        public float Speed;

        public uint ReplicateTick { get; set; }

        public readonly bool Equals(Push other) => Speed == other.Speed;
    }

    /// <summary>Runs ahead at the speed that its owner asks for.</summary>
    private sealed class Legs : NetworkComponent
    {
        private readonly RecordRoad<Push, Vector3> road;
        private Vector3 lastAsked;

        public Legs() => road = new(this);

        public float Speed { get; set; }

        public int Corrections { get; private set; }

        protected override void Register(NetworkMembers members) => members.Add(road);

        protected override void Created() => Subscriptions.Add(World.Ticks.Ticked.Add(Tick, this));

        private void Tick(double length)
        {
            if (!IsSpawned)
                return;

            if (IsServer)
            {
                if (road.TryTake(out var push))
                {
                    Simulate(push);
                    road.Correct(Position);
                }

                road.SendCorrection();
            }
            else if (IsOwner)
            {
                Reconcile();
                Simulate(road.Send(new Push { Speed = Speed }, Position != lastAsked));
                lastAsked = Position;
            }
        }

        private void Reconcile()
        {
            var before = Position;
            if (!road.TryTakeCorrection(out var state))
                return;

            Position = state;
            foreach (var push in road.Unconfirmed)
                Simulate(push);

            if (Vector3.Distance(before, Position) > 0.01f)
                Corrections++;

            Get<OwnerSmoothing>()!.Corrected(before, Position);
        }

        private void Simulate(Push push) => Position += Vector3.UnitZ * push.Speed / 30;
    }
}
