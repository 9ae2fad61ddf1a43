using Borvane.Client.Flow;
using Borvane.Client.Flow.State;
using Borvane.Client.Lobby;
using Borvane.Client.Match.Phases;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests;

/// <summary>A player who goes from the lobby into matches and back by pressing visible buttons.</summary>
public sealed class TestPlayer : IDisposable
{
    /// <param name="isSeen">Whether the client also creates everything that is only visible.</param>
    /// <param name="conditions">The delay and packet loss of the connection to the match server.</param>
    public TestPlayer(bool isSeen = false, LinkConditions? conditions = null)
    {
        Matches = new(conditions);
        Client = Matches.AddClient(hero: null, isSeen, ClientScenes.All);
        Matches.RunUntil(() => IsLobbyReady);
        Client.Run(OwnSeveral);
    }

    /// <summary>One of several players, with an existing client.</summary>
    public TestPlayer(WholeMatches matches, World client)
    {
        Matches = matches;
        Client = client;
    }

    public WholeMatches Matches { get; }

    public World Client { get; }

    public ClientState State => Client.Run(() => ServiceLocator.Resolve<IClientStateMachine>().State.Value);

    /// <summary>Whether the button Play can be pressed.</summary>
    public bool IsLobbyReady => Client.Run(() =>
        Client.Scenes.FindComponent<LobbyView>() is { IsInteractable: true, ViewModel.JoinCommand.CanExecute.Value: true });

    /// <summary>All visible texts.</summary>
    public string Texts => string.Concat(Client.View.Screen.Items.ToArray().Select(item => item.Text));

    public void Dispose() => Matches.Dispose();

    /// <summary>
    /// Gives the player several of each item, as players soon have, so that tests notice when a spare item is mistaken for an
    /// equipped one.
    /// </summary>
    private static void OwnSeveral()
    {
        var bag = ServiceLocator.Resolve<IInventoryRepository>();
        bag.UpdateUnequippedItems([.. bag.UnequippedItems.Where(item => item.ItemData is AbilityItemData or BlueprintData).Select(item => item with { Quantity = 3 })]);
    }

    public bool Shows<T>()
        where T : ReactiveView => Client.Run(() => Client.Scenes.FindComponent<T>() is { IsActivated: true, IsInteractable: true });

    public T Find<T>()
        where T : Component => Client.Run(Client.Scenes.FindComponent<T>)!;

    public void Use<T>(Func<T, Button> button)
        where T : Component
    {
        Client.Run(() => button(Find<T>()).Use());
        Matches.Run(0.1);
    }

    public void Press(Key key)
    {
        Client.Input.Keyboard.Press(key);
        Matches.Run(0.1);
        Client.Input.Keyboard.Release(key);
        Matches.Run(0.1);
    }

    /// <summary>Presses Enter until a screen is there, for example through all rewards that are shown.</summary>
    public void GoOnUntil(Func<bool> isThere)
    {
        for (var press = 0; !isThere(); press++)
        {
            if (press == 20)
                throw new TimeoutException($"Not there after {press} presses. The player sees: {Texts}");

            Press(Key.Enter);
            Matches.Run(1);
        }
    }

    /// <summary>Presses Play, or Play again, and plays for some seconds.</summary>
    public void Play(double seconds = 6)
    {
        Press(Key.Enter);
        Matches.RunUntil(() => State == ClientState.InGame, atMost: 60);
        Matches.Run(seconds);
    }

    /// <summary>Kills all other players.</summary>
    public void Win()
    {
        Matches.KillAllExcept(Matches.Session.PlayersInMatch.Single(player => player.IsHumanPlayer));
        Matches.RunUntil(Shows<PostMatchResultsView>);
    }

    /// <summary>Kills the player.</summary>
    public void Die() => Matches.Server.Run(Matches.Session.PlayersInMatch.Single(player => player.IsHumanPlayer).ServerCmdKillSelf);

    /// <summary>Presses the button that leads from the results to the lobby.</summary>
    public void Return() => Client.Run(() => Client.Scenes.FindComponent<PostMatchResultsView>()!.ReturnToLobbyButton.Use());
}
