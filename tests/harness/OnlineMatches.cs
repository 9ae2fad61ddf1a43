using Borvane.Client.Flow;
using Borvane.Client.Lobby;
using Borvane.Client.Match.Entrance;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Engine;
using Web;
using WQZ;

namespace Borvane.Tests;

/// <summary>A backend, a match server that has its matches from there, and players who sign in.</summary>
public sealed class OnlineMatches : IDisposable
{
    private static int players;

    public OnlineMatches(TransportKind transport = TransportKind.Memory)
    {
        Matches = new(surround: Backend.Surround, transport: transport);
        Backend.Desk.Server = Matches.Address;
    }

    public OnlineBackend Backend { get; } = new();

    public WholeMatches Matches { get; }

    public void Dispose()
    {
        Matches.Dispose();
        Backend.Dispose();
    }

    /// <summary>Starts a game, and waits until it asks for the sign-in.</summary>
    public Evening Come(string name, params string[] arguments)
    {
        // Several tests may go on at once, and several runs.
        var link = $"http://127.{1 + Environment.ProcessId / 250 % 250}.{Environment.ProcessId % 250}.{Interlocked.Increment(ref players)}:47823/login/";
        var options = new WorldOptions
        {
            Arguments = arguments, Content = OnlineBackend.Content, Scenes = ClientScenes.All, OpenPage = page => Backend.Open(name, link, page),
        };
        var player = new Evening(Matches, Matches.AddClient(options, hero: null, () =>
        {
            ServiceLocator.Register<IWebService>(Backend);
            ServiceLocator.Register(new ConnectionOptions());
        }));
        Matches.RunUntil(player.Shows<ConnectWalletPopupView>);
        player.Client.Run(() => player.Find<LoginLinks>().Address = link);
        return player;
    }

    /// <summary>Brings him into the lobby.</summary>
    public void SignIn(Evening player)
    {
        Matches.RunUntil(player.Shows<ConnectWalletPopupView>);
        player.Press(Key.Enter);
        Matches.RunUntil(() => player.IsLobbyReady);
    }

    /// <summary>Opens the box in which friends find to each other.</summary>
    public void OpenPrivateMatches(Evening player)
    {
        player.Use<LobbyView>(lobby => lobby.PrivateMatchButton);
        Matches.RunUntil(player.Shows<PrivateMatchView>);
    }

    /// <summary>Some players in the lobby.</summary>
    public Evening[] Invite(params string[] names)
    {
        var guests = names.Select(name => Come(name)).ToArray();
        Array.ForEach(guests, SignIn);
        return guests;
    }

    /// <summary>Lets him make a match; gives its code.</summary>
    public string Create(Evening host)
    {
        OpenPrivateMatches(host);
        host.Use<PrivateMatchView>(panel => panel.CreateMatchButton);
        Matches.RunUntil(host.Shows<CreateMatchPopupView>);
        return host.Find<CreateMatchPopupView>().MatchId.Text;
    }

    /// <summary>Lets him write a code and press the button.</summary>
    public void Join(Evening guest, string code)
    {
        OpenPrivateMatches(guest);
        guest.Client.Run(() => guest.Find<PrivateMatchView>().MatchCodeField.Text = code);
        Matches.Run(0.2);
        guest.Use<PrivateMatchView>(panel => panel.JoinAsPlayerButton);
    }
}
