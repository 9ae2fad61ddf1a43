using Borvane.Client.Flow.State;
using Borvane.Client.Match.Phases;
using Borvane.Engine;
using Borvane.Game.Core;

namespace Borvane.Tests.Pictures;

/// <summary>Saves a picture of each screen from the lobby into a match and back.</summary>
[Collection("Window")]
public sealed class EveningPictureTests(TestWindow screen)
{
    [Fact]
    public void All_screens_from_the_lobby_to_the_results_can_be_drawn() => screen.Run((_, _) =>
    {
        using var evening = new Evening(isSeen: true);
        var matches = evening.Matches;
        Shoot("lobby");
        evening.Press(Key.Enter);
        matches.RunUntil(() => evening.Texts.Contains("Match starts in"));
        matches.Run(1);
        Shoot("search");
        matches.RunUntil(() => evening.State == ClientState.MatchFound);
        matches.Run(0.5);
        Shoot("match-found");
        matches.RunUntil(() => evening.State == ClientState.WaitingToStart);
        matches.Run(1);
        Shoot("countdown");
        matches.RunUntil(() => evening.State == ClientState.InGame);
        matches.Run(6);
        matches.Decide(matches.Session.PlayersInMatch.Single(player => player.IsHumanPlayer));
        matches.RunTo(ServerMatchState.EndGame);
        matches.Run(3);
        Shoot("victory");
        matches.RunUntil(evening.Shows<PostMatchResultsView>);
        matches.Run(0.5);
        Shoot("results");

        evening.Play();
        matches.Server.Run(() =>
        {
            var players = matches.Session.PlayersInMatch;
            players.Single(player => player.IsHumanPlayer).SetKilledByEntity(players.First(player => !player.IsHumanPlayer).ServerAbilitySystemCharacter);
        });
        evening.Fall();
        matches.RunUntil(evening.Shows<MatchSpectateStartView>);
        matches.Run(1);
        Shoot("defeat");
        matches.RunUntil(evening.Shows<MatchSpectatingView>);
        matches.Run(0.5);
        Shoot("spectating");

        void Shoot(string name) => screen.Lend(evening.Client, window =>
        {
            // The window renders the pictures of heroes one after the other.
            for (var frame = 0; frame < 4; frame++)
                window.Step(0);

            TestWindow.Shoot(window, $"evening-{name}");
        });
    });
}
