using Borvane.Client.Flow;
using Borvane.Client.Lobby;
using Borvane.Client.Match.Entrance;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Engine;
using Web;
using WQZ;

namespace Borvane.Tests;

/// <summary>A backend, a match server that gets its matches from it, and players who sign in.</summary>
public sealed class OnlineMatches : IDisposable
{
    private static int players;

    public OnlineMatches(TransportKind transport = TransportKind.Memory)
    {
        Matches = new(surround: Backend.RegisterServices, transport: transport);
        Backend.Matchmaking.Server = Matches.Address;
    }

    public OnlineBackend Backend { get; } = new();

    public WholeMatches Matches { get; }

    public void Dispose()
    {
        Matches.Dispose();
        Backend.Dispose();
    }

    /// <summary>Starts a game, and waits until it asks for the sign-in.</summary>
    public TestPlayer StartClient(string name, params string[] arguments)
    {
        // Several tests, and several test runs, may run at the same time.
        var link = $"http://127.{1 + Environment.ProcessId / 250 % 250}.{Environment.ProcessId % 250}.{Interlocked.Increment(ref players)}:47823/login/";
        var options = new WorldOptions
        {
            Arguments = arguments, Content = OnlineBackend.Content, Scenes = ClientScenes.All, OpenPage = page => Backend.Open(name, link, page),
        };
        var player = new TestPlayer(Matches, Matches.AddClient(options, hero: null, () =>
        {
            ServiceLocator.Register<IWebService>(Backend);
            ServiceLocator.Register(new ConnectionOptions());
        }));
        Matches.RunUntil(player.Shows<ConnectWalletPopupView>);
        player.Client.Run(() => player.Find<LoginLinks>().Address = link);
        return player;
    }

    /// <summary>Signs a player in, and waits for the lobby.</summary>
    public void SignIn(TestPlayer player)
    {
        Matches.RunUntil(player.Shows<ConnectWalletPopupView>);
        player.Press(Key.Enter);
        Matches.RunUntil(() => player.IsLobbyReady);
    }

    /// <summary>Opens the dialog for private matches.</summary>
    public void OpenPrivateMatches(TestPlayer player)
    {
        player.Use<LobbyView>(lobby => lobby.PrivateMatchButton);
        Matches.RunUntil(player.Shows<PrivateMatchView>);
    }

    /// <summary>Starts several players and brings them into the lobby.</summary>
    public TestPlayer[] StartSignedIn(params string[] names)
    {
        var started = names.Select(name => StartClient(name)).ToArray();
        Array.ForEach(started, SignIn);
        return started;
    }

    /// <summary>Lets the host create a private match, and returns its code.</summary>
    public string Create(TestPlayer host)
    {
        OpenPrivateMatches(host);
        host.Use<PrivateMatchView>(panel => panel.CreateMatchButton);
        Matches.RunUntil(host.Shows<CreateMatchPopupView>);
        return host.Find<CreateMatchPopupView>().MatchId.Text;
    }

    /// <summary>Lets the guest enter a code and join.</summary>
    public void Join(TestPlayer guest, string code)
    {
        OpenPrivateMatches(guest);
        guest.Client.Run(() => guest.Find<PrivateMatchView>().MatchCodeField.Text = code);
        Matches.Run(0.2);
        guest.Use<PrivateMatchView>(panel => panel.JoinAsPlayerButton);
    }
}
