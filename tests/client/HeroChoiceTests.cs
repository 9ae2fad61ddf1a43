using Borvane.Client.Heroes;
using Borvane.Client.Lobby;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Protocol.Matchmaking;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>A player who chooses, with keys alone, whom he takes along and what that hero wears.</summary>
public sealed class HeroChoiceTests : IDisposable
{
    private readonly Evening evening = new();

    public void Dispose() => evening.Dispose();

    [Fact]
    public void Whoever_is_chosen_in_the_roster_fights()
    {
        var before = Selected;
        Open<HeroRosterView>(Key.Left);
        evening.Press(Key.Down);
        evening.Press(Key.Right);
        Open<HeroInfoView>();
        Open<LobbyView>();
        var chosen = Selected;
        Assert.NotEqual(before, chosen);

        evening.Matches.RunUntil(() => evening.IsLobbyReady);
        evening.Press(Key.Right);
        evening.Play(1);
        Assert.Equal(chosen, Fighter.CharacterItemId);
    }

    private string Selected => evening.Client.Run(() => ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().SelectedHeroCharacterItemData.Value!.Id);

    /// <summary>What the server knows of the player.</summary>
    private PlayerLoadOutData Fighter => evening.Matches.Session.PlayersInMatch.Single(player => player.IsHumanPlayer).PlayerLoadOutData.Value!;

    /// <summary>Goes some steps to a button, and by that to a screen.</summary>
    private void Open<T>(params Key[] steps)
        where T : ReactiveView
    {
        foreach (var step in steps)
            evening.Press(step);

        evening.Press(Key.Enter);
        evening.Matches.RunUntil(evening.Shows<T>);
        evening.Matches.Run(0.5);
    }
}
