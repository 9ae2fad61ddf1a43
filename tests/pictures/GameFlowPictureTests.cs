using Borvane.Client.Flow.State;
using Borvane.Client.Match.Phases;
using Borvane.Engine;
using Borvane.Game.Core;

namespace Borvane.Tests.Pictures;

/// <summary>Saves a picture of each screen from the lobby into a match and back.</summary>
[Collection("Window")]
public sealed class GameFlowPictureTests(TestWindow screen)
{
    [Fact]
    public void All_screens_from_the_lobby_to_the_results_can_be_drawn() => screen.Run((_, _) =>
    {
        using var player = new TestPlayer(isSeen: true);
        var matches = player.Matches;
        Shoot("lobby");
        player.Press(Key.Enter);
        matches.RunUntil(() => player.Texts.Contains("Match starts in"));
        matches.Run(1);
        Shoot("search");
        matches.RunUntil(() => player.State == ClientState.MatchFound);
        matches.Run(0.5);
        Shoot("match-found");
        matches.RunUntil(() => player.State == ClientState.WaitingToStart);
        matches.Run(1);
        Shoot("countdown");
        matches.RunUntil(() => player.State == ClientState.InGame);
        matches.Run(6);
        matches.KillAllExcept(matches.Session.PlayersInMatch.Single(character => character.IsHumanPlayer));
        matches.RunTo(ServerMatchState.EndGame);
        matches.Run(3);
        Shoot("victory");
        matches.RunUntil(player.Shows<PostMatchResultsView>);
        matches.Run(0.5);
        Shoot("results");

        player.Play();
        matches.Server.Run(() =>
        {
            var players = matches.Session.PlayersInMatch;
            players.Single(character => character.IsHumanPlayer).SetKilledByEntity(players.First(character => !character.IsHumanPlayer).ServerAbilitySystemCharacter);
        });
        player.Die();
        matches.RunUntil(player.Shows<MatchSpectateStartView>);
        matches.Run(1);
        Shoot("defeat");
        matches.RunUntil(player.Shows<MatchSpectatingView>);
        matches.Run(0.5);
        Shoot("spectating");

        void Shoot(string name) => screen.Lend(player.Client, window =>
        {
            // The window renders the pictures of heroes one after the other.
            for (var frame = 0; frame < 4; frame++)
                window.Step(0);

            TestWindow.Shoot(window, $"game-{name}");
        });
    });
}
