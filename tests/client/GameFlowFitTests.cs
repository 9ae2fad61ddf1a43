using Borvane.Client.Flow.Matchmaking;
using Borvane.Client.Flow.State;
using Borvane.Client.Lobby;
using Borvane.Client.Match.Phases;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Tests.Gallery;
using PlayerProfile;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>
/// Checks the layout of all screens from the lobby to the results, in windows of all shapes and with longer texts.
/// </summary>
public sealed class GameFlowFitTests : IDisposable
{
    private readonly TestPlayer player = new();
    private readonly List<string> faults = [];

    public void Dispose() => player.Dispose();

    [Fact]
    public void Nothing_is_cut_off_or_overlaps_on_any_screen_of_a_match()
    {
        var matches = player.Matches;
        matches.RunUntil(() => player.Texts.Contains("0 / 100"));
        player.Client.Run(() => ServiceLocator.Resolve<IPlayerProfileRepository>().Profile.Value = new() { PlayerName = "MagnificentMushroomMages", HasProfile = true });
        Check<LobbyView>("lobby");
        Open<SettingsView>(lobby => lobby.Routes.Settings, "settings");
        Open<PrivateMatchView>(lobby => lobby.Routes.PrivateMatch, "private matches");

        player.Press(Key.Enter);
        matches.RunUntil(() => player.Texts.Contains("Match starts in"));
        matches.Run(1);
        Check<MatchMakingView>("search");
        matches.RunUntil(() => player.State == ClientState.WaitingToStart);
        matches.Run(0.5);
        Check<MatchStartView>("countdown");
        matches.RunUntil(() => player.State == ClientState.InGame);
        player.Die();
        matches.RunUntil(player.Shows<MatchSpectateStartView>);
        matches.Run(0.5);
        Check<MatchSpectateStartView>("defeat");
        matches.RunUntil(player.Shows<MatchSpectatingView>);
        matches.Run(0.5);
        Check<MatchSpectatingView>("spectating");
        player.Client.Run(() => player.Client.Scenes.FindComponent<MatchSpectateView>()!.QuitButton.Use());
        matches.RunUntil(player.Shows<PostMatchResultsView>);
        matches.Run(0.5);
        Check<PostMatchResultsView>("results");

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private void Open<T>(Func<LobbyViewModelProvider, Route> find, string name)
        where T : Component
    {
        var lobby = player.Client.Scenes.FindComponent<LobbyViewModelProvider>()!;
        var navigator = lobby.Get<NavigatorViewModelProvider>()!.ViewModel;
        player.Client.Run(() => navigator.NavigateTo(find(lobby)));
        player.Matches.Run(1);
        Check<T>(name);
        player.Client.Run(() => navigator.NavigateBack());
        player.Matches.Run(1);
    }

    private void Check<T>(string name)
        where T : Component
    {
        var screen = player.Client.Scenes.FindComponent<T>()!.Object.GetInParents<ScreenRoot>()!;
        var view = player.Client.View;
        var usual = view.ScreenSize;
        foreach (var size in ScreenFitTests.Windows)
        {
            view.ScreenSize = size;
            foreach (var (words, change, mayCut) in ScreenFitTests.Texts)
            {
                var written = new List<(Label Label, string? Term, string Text)>();
                Collect(screen, written);
                ScreenFit.Change(screen, change);
                player.Matches.Run(0.05);
                faults.AddRange(ScreenFit.FindFaults(screen, mayCut).Select(fault => $"{name}, {size.X}x{size.Y}, {words}: {fault}"));
                foreach (var (label, term, text) in written)
                {
                    label.Text = text;
                    label.Term = term;
                }
            }
        }

        view.ScreenSize = usual;
        player.Matches.Run(0.05);
    }

    private static void Collect(Widget widget, List<(Label Label, string? Term, string Text)> into)
    {
        if (widget is Label label)
            into.Add((label, label.Term, label.Text));

        foreach (var inside in widget.Inside)
            Collect(inside, into);
    }
}
