using System.Net;
using System.Net.Sockets;
using System.Reflection;
using System.Text.RegularExpressions;
using Borvane.Client.Flow;
using Borvane.Client.Flow.Matchmaking;
using Borvane.Client.Match.Entrance;
using Borvane.Engine;
using Borvane.Game.Core;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class LocalMatchServerTests
{
    [Theory]
    [InlineData(false, 21_770)]
    [InlineData(true, 21_970)]
    public async Task A_local_server_listens_and_ends_with_the_game(bool isInSameProcess, int firstPort)
    {
        using var game = new World(new WorldOptions { Content = GameContent.All, Templates = ClientScenes.Templates });
        IOwnMatchServer server = isInSameProcess
            ? game.Run(() => new MatchServerThread(firstPort, _ => { }))
            : new LocalMatchServer(firstPort, _ => { });
        using (server)
        {
            await server.Listening;
            Assert.False(CanBind(server.Port));
        }

        await server.Ended;
        Assert.True(CanBind(server.Port));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_local_server_that_is_still_starting_ends_with_the_matchmaking_or_the_game(bool isGameOver)
    {
        using var game = new World(new WorldOptions { Content = GameContent.All });
        var log = "";
        game.Log.Written += line => log += line.Text;
        var search = game.Run(() =>
        {
            ServiceLocator.Register(new MatchSessionModel());
            ServiceLocator.Register(new ConnectionOptions());
            var events = new StateEvents();
            events.NetworkState.Value = NetworkConnectionState.Disconnected;
            var matchmaking = new EmbeddedMatchmakingApi(events);
            ServiceLocator.Register<IMatchmakingApi>(matchmaking);
            game.Place(new SceneObject("game")).Add(new Borvane.Client.Flow.Game());
            return matchmaking.RequestAndJoinSoloMatch("local", new(), null, null).Subscribe();
        });
        game.Step(1.1);
        var claim = Path.Combine(Path.GetTempPath(), $"borvane-{Regex.Match(log, @"(\d+)\.log").Groups[1]}.claim");
        Assert.True(File.Exists(claim));

        if (isGameOver)
            game.Dispose();
        else
            game.Run(search.Dispose);

        Assert.False(File.Exists(claim));
    }

    [Fact]
    public async Task Two_games_that_start_at_once_get_different_servers()
    {
        using var one = new LocalMatchServer(22_170, _ => { });
        using var other = new LocalMatchServer(22_170, _ => { });
        await Task.WhenAll(one.Listening, other.Listening);
        Assert.NotEqual(one.Port, other.Port);
    }

    [Fact]
    public void A_match_server_loads_neither_screens_nor_a_window()
    {
        var loaded = new HashSet<string>();
        Load("borvane-server");

        Assert.Contains("Borvane.Game", loaded);
        Assert.DoesNotContain(loaded, name => name is "Borvane.Client" or "Borvane.Desktop" or "Raylib-cs");

        void Load(string name)
        {
            if (!name.StartsWith("System.") && loaded.Add(name))
                Array.ForEach(Assembly.Load(name).GetReferencedAssemblies(), needed => Load(needed.Name!));
        }
    }

    private static bool CanBind(int port)
    {
        using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        try
        {
            socket.Bind(new IPEndPoint(IPAddress.Loopback, port));
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }
}
