using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Mixed;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class HostedServerTests
{
    private readonly World world = new(new WorldOptions { Content = GameContent.Server });
    private readonly ScriptedHosting hosting = new();
    private readonly List<string> log = [];
    private readonly List<string> matches = [];
    private readonly List<string?> seats = [];
    private readonly ServerSdkManager server;

    public HostedServerTests()
    {
        world.Log.Written += line => log.Add(line.Text);
        server = world.Run(() =>
        {
            MixedServiceBootStrap.Init();
            ServiceLocator.Register<IGameLiftServer>(hosting);
            return ServiceLocator.Resolve<ServerSdkManager>();
        });
    }

    [Fact]
    public void A_match_and_its_seats_come_from_the_hosting_service_and_a_refused_seat_is_tried_again()
    {
        BeginOnline();
        Assert.Equal((7771, "server.log"), (hosting.Process!.Port, hosting.Process.LogPaths.Single()));
        Assert.Empty(matches);

        hosting.Failures["AcceptPlayerSession seat of ann"] = "busy";
        hosting.Reserve("ann", new() { PlayerName = "Ann" });
        hosting.Reserve("bob", new() { PlayerName = "Bob" });
        hosting.Process.OnStartGameSession(new GameSession { Name = "match-1" });
        Run(2.9);
        Assert.Equal(["match-1"], matches);
        Assert.Empty(seats);

        Run(0.3);
        Assert.Equal(["bob"], seats);
        Assert.Single(log, "[GameLift] Failed to accept player session seat of ann");

        hosting.Failures.Clear();
        Run(3);
        Assert.Equal(["bob", "ann"], seats);

        world.Run(server.TerminateSession);
        hosting.Reserve("eve", new() { PlayerName = "Eve" });
        Run(7);
        Assert.Equal(2, seats.Count);
        Assert.Equal(["ProcessEnding", "Destroy"], hosting.Calls[^2..]);
    }

    [Fact]
    public void A_match_that_can_not_be_activated_is_played_by_the_players_with_seats()
    {
        hosting.Failures["ActivateGameSession"] = "too late";
        BeginOnline();
        hosting.Process!.OnStartGameSession(new GameSession { Name = "match-1" });
        Run(4);
        Assert.Equal(["match-1"], matches);
        Assert.Single(log, "Activation failure : too late");
        Assert.DoesNotContain(log, line => line.Contains("Describe"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_dismissed_server_exits_when_nobody_plays_on_it(bool isPlaying)
    {
        BeginOnline();
        if (isPlaying)
            hosting.Process!.OnStartGameSession(new GameSession { Name = "match-1" });

        Run(1);
        hosting.Process!.OnProcessTerminate();
        Run(1);
        Assert.Equal(!isPlaying, world.IsQuitting);

        world.Run(server.TerminateSession);
        Begin();
        Assert.True(world.IsQuitting);
        Assert.Equal(["ProcessEnding", "Destroy"], hosting.Calls[^2..]);
        Assert.Single(hosting.Calls, "ProcessEnding");
    }

    [Theory]
    [InlineData("InitSDK")]
    [InlineData("ProcessReady")]
    public void A_server_without_matches_exits_so_that_it_can_be_restarted(string call)
    {
        hosting.Failures[call] = "no response";
        BeginOnline();
        Assert.Equal((true, 1), (world.IsQuitting, world.ExitCode));
    }

    [Fact]
    public void A_server_without_a_hosting_service_creates_its_matches_and_ends_each_after_15_minutes()
    {
        Begin();
        Run(600);
        Begin();
        Assert.Equal(2, matches.Distinct().Count());
        Run(899);
        Assert.True(server.SessionActivated);

        Run(2);
        Assert.False(server.SessionActivated);
        Assert.Single(log, "SDK: Hard terminating session (00:15:00 elapsed)");
        Assert.Empty(hosting.Calls);
    }

    private void BeginOnline()
    {
        world.Run(() => ServiceLocator.Register(new Profile { MetaServer = new() { Hostname = "backend.example" } }));
        Begin();
    }

    private void Begin() => world.Run(() => server.Init(7771, "server.log", match => matches.Add(match.Name), seat => seats.Add(seat.PlayerId)));

    private void Run(double seconds)
    {
        for (var time = 0.0; time < seconds; time += 0.1)
            world.Step(0.1);
    }
}
