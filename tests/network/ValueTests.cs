using Borvane.Engine;
using Borvane.Network;

namespace Borvane.Tests.Network;

public sealed class ValueTests
{
    [Fact]
    public void Collections_synchronize_every_operation_and_late_clients_get_all_items()
    {
        using var match = new TestMatch(clients: 1, roundTrip: 120, loss: 0.1, templates: [Probe.Thing]);
        var probe = Probe.Spawn(match);
        var random = new Random(5);
        for (var i = 0; i < 300; i++)
        {
            match.Server.World.Run(() =>
            {
                for (var j = random.Next(4); j > 0; j--)
                    Change(probe, random);
            });
            if (i == 150)
                match.AddClient();

            match.Step();
        }

        match.Run(1);
        foreach (var client in match.Clients)
        {
            var shown = TestMatch.On<Probe>(client, probe);
            Assert.Equal(probe.List.ToArray(), shown.List.ToArray());
            Assert.Equal(probe.Table.ToArray(), shown.Table.ToArray());
            Assert.Equal(probe.Set.Order(), shown.Set.Order());
        }

        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_value_with_an_interval_is_sent_at_once_then_rarely_and_always_with_its_last_state()
    {
        using var match = new TestMatch(templates: [Probe.Thing]);
        var probe = Probe.Spawn(match);
        match.Run(0.5);
        var shown = TestMatch.On<Probe>(match.Clients[0], probe);
        var seen = new List<int>();
        shown.Slow.Changed += (_, value, _) => seen.Add(value);

        for (var i = 1; i <= 30; i++)
        {
            match.Server.World.Run(() => probe.Slow.Value = i);
            match.Step();
            match.Step();
        }

        match.Run(0.5);
        Assert.Equal(1, seen[0]);
        Assert.Equal(30, seen[^1]);
        Assert.InRange(seen.Count, 10, 12);
    }

    [Fact]
    public void A_value_is_sent_again_when_its_object_reports_a_change()
    {
        Codec<Note?>.Set((to, note) => to.WriteText(note?.Text), from => from.ReadText() is { } text ? new Note { Text = text } : null);
        var board = new Template("board", thing =>
        {
            thing.Add(new NetworkObject());
            thing.Add(new Board());
        });
        using var match = new TestMatch(templates: [board]);
        var own = match.Server.World.Run(() => match.Server.Objects.Make(board).Get<Board>()!);
        var first = new Note { Text = "a" };
        var second = new Note { Text = "b" };
        match.Server.World.Run(() => match.Server.Objects.Spawn(own.Object));
        match.Run(0.1);
        var seen = new List<string?>();
        TestMatch.On<Board>(match.Clients[0], own).Note.Subscribe(note => seen.Add(note?.Text));

        Pin(first, () => { });
        Pin(first, () => first.Change("a, and more"));
        Pin(second, () => first.Change("not shown any more"));
        Pin(null, () => { });

        Assert.Equal([null, "a", "a, and more", "b", null], seen);
        match.Server.World.Run(() => match.Server.Objects.Despawn(own.Object));
        Assert.Null(own.Note.Value);

        void Pin(Note? note, Action then)
        {
            match.Server.World.Run(() =>
            {
                own.Note.Value = note;
                then();
            });
            match.Run(0.1);
        }
    }

    [Fact]
    public void A_write_beyond_the_end_of_a_list_is_not_sent()
    {
        using var match = new TestMatch(templates: [Probe.Thing]);
        var probe = Probe.Spawn(match);
        match.Run(0.1);

        match.Server.World.Run(() =>
        {
            probe.List.Add("a");
            Assert.Throws<ArgumentOutOfRangeException>(() => probe.List[1] = "b");
            probe.List.Add("c");
        });
        match.Run(0.1);

        Assert.Equal(["a", "c"], TestMatch.On<Probe>(match.Clients[0], probe).List);
    }

    [Fact]
    public void A_value_that_can_not_be_written_does_not_affect_others()
    {
        using var match = new TestMatch(templates: [Probe.Thing]);
        var bad = Probe.Spawn(match);
        var good = Probe.Spawn(match);
        match.Run(0.1);

        match.Server.World.Run(() =>
        {
            bad.List.Add("\ud800");
            good.List.Add("fine");
        });
        match.Run(0.1);

        Assert.Equal(["fine"], TestMatch.On<Probe>(match.Clients[0], good).List);
        Assert.Single(match.Errors);
    }

    [Fact]
    public void Calls_arrive_in_order_after_earlier_values_and_only_from_permitted_callers()
    {
        using var match = new TestMatch(clients: 2, roundTrip: 50, templates: [Probe.Thing]);
        var server = match.Server;
        var first = match.Clients[0];
        var second = match.Clients[1];
        var probe = Probe.Spawn(match, owner: server.Server.Clients[0]);
        match.Run(0.5);
        var own = TestMatch.On<Probe>(first, probe);
        var other = TestMatch.On<Probe>(second, probe);
        ClearSteps(probe, own, other);

        server.World.Run(() =>
        {
            probe.Slow.Value = 1;
            probe.Slow.Value = 2;
            probe.ToAll.Send("all");
            probe.ToOne.Send("one", server.Server.Clients[0]);
            probe.ToAll.Send("again");
        });
        first.World.Run(() => own.ToServer.Send("mine"));
        second.World.Run(() =>
        {
            other.ToServer.Send("not mine");
            other.FromAnyone.Send("anyone");
        });
        match.Run(0.5);

        Assert.Equal(["all with 2", "one with 2", "again with 2"], own.Steps);
        Assert.Equal(["all with 2", "again with 2"], other.Steps);
        Assert.Equal(["anyone", "mine"], probe.Steps.Order());
    }

    private static void ClearSteps(params Probe[] probes)
    {
        foreach (var probe in probes)
            probe.Steps.Clear();
    }

    private static void Change(Probe probe, Random random)
    {
        var text = random.Next(100).ToString();
        switch (random.Next(9))
        {
            case 0 or 1:
                probe.List.Add(text);
                break;
            case 2:
                probe.List.Insert(random.Next(probe.List.Count + 1), text);
                break;
            case 3 when probe.List.Count > 0:
                probe.List[random.Next(probe.List.Count)] = text;
                break;
            case 4 when probe.List.Count > 0:
                probe.List.RemoveAt(random.Next(probe.List.Count));
                break;
            case 5:
                probe.Table[random.Next(6)] = text;
                break;
            case 6:
                probe.Table.Remove(random.Next(6));
                break;
            case 7:
                probe.Set.Clear();
                probe.Set.UnionWith(Enumerable.Range(random.Next(3), 3));
                break;
            case 8 when random.Next(10) == 0:
                probe.List.Clear();
                probe.Table.Clear();
                break;
        }
    }

    private sealed class Board : NetworkComponent
    {
        public ReactivePropertySync<Note?> Note { get; } = new();

        protected override void Register(NetworkMembers members) => members.Add(Note);
    }

    private sealed class Note : ISyncObject
    {
        public ReactiveCommand ForceSync { get; } = new();

        public required string Text { get; set; }

        public void Change(string text)
        {
            Text = text;
            ForceSync.Execute();
        }
    }
}
