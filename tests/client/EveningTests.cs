using System.Reactive;
using System.Reactive.Linq;
using Borvane.Client.Flow;
using Borvane.Client.Flow.State;
using Borvane.Client.Lobby;
using Borvane.Client.Match.Hud;
using Borvane.Client.Match.Phases;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>Playing from the lobby through matches and back, with the buttons that the player sees.</summary>
public sealed class EveningTests : IDisposable
{
    private readonly Evening evening = new();

    public void Dispose() => evening.Dispose();

    [Fact]
    public void The_first_frame_of_the_lobby_shows_all_names_on_the_signpost()
    {
        using var matches = new WholeMatches();
        var client = matches.AddClient(hero: null, isSeen: true, ClientScenes.All);
        matches.RunUntil(() => client.Scenes.FindComponent<Signpost>() is not null);
        var first = Names();
        matches.Run(1);

        Assert.NotEmpty(first);
        Assert.Equal(Names(), first);

        Area[] Names() => [.. client.Scenes.FindComponent<Signpost>()!.Boards.Select(board => client.Scenes.FindComponent<LobbyView>()!.Object.Find(board.Sign)!.Get<Button>()!.Area)];
    }

    [Fact]
    public void Each_board_of_the_signpost_opens_the_screen_that_is_reported_to_the_analytics()
    {
        foreach (var board in evening.Find<Signpost>().Boards)
        {
            var button = evening.Find<LobbyView>().Object.Find(board.Sign)!;
            evening.Client.Run(button.Get<Button>()!.Use);
            evening.Matches.RunUntil(() => button.Get<ButtonClickAnalytics>()!.DestinationRoute!.IsActivated.Value);

            // Some screens open with a hint above them.
            for (var presses = 0; presses < 3 && !evening.IsLobbyReady; presses++)
            {
                evening.Matches.Run(1);
                evening.Press(Key.Escape);
                evening.Matches.Run(1);
            }

            Assert.True(evening.IsLobbyReady, board.Sign);
        }
    }

    [Fact]
    public void A_player_wins_plays_again_dies_spectates_and_returns_to_the_lobby()
    {
        evening.Play();
        evening.Win();
        Assert.Contains("1st", evening.Texts);
        Assert.Equal(1, evening.Client.Run(() => ServiceLocator.Resolve<MatchSessionModel>().QuestSummary.Value?.Rank));

        evening.Play();
        evening.Fall();
        evening.Matches.RunUntil(evening.Shows<MatchSpectateStartView>);
        evening.Matches.RunUntil(evening.Shows<MatchSpectatingView>);
        evening.Matches.Run(5);
        Assert.Equal(ServerMatchState.InGame, evening.Matches.State);

        // While spectating, left and right switch between players, and the other keys for menus do nothing.
        foreach (var key in new[] { Key.Right, Key.Left })
        {
            var watched = Watched();
            evening.Press(key);
            evening.Matches.Run(0.5);
            Assert.NotEqual(watched, Watched());
        }

        evening.Press(Key.Down);
        evening.Press(Key.Enter);
        evening.Matches.Run(0.5);
        Assert.True(evening.Shows<MatchSpectatingView>());

        // The warning is not for spectators, as only the watched players are in danger.
        evening.Matches.Server.Run(() => ServiceLocator.Resolve<IShrinkingRing>().UpdateCurrentRingData(new(500, 500), 1));
        evening.Matches.Run(0.6);
        Assert.DoesNotContain(evening.Client.Translations["ui_match_outside_ring"], evening.Texts);

        evening.Press(Key.Escape);
        evening.Matches.RunUntil(evening.Shows<PostMatchResultsView>);
        Assert.Contains("10th", evening.Texts);

        evening.Press(Key.Escape);
        evening.Matches.RunUntil(() => evening.IsLobbyReady);
        Assert.Empty(evening.Matches.Troubles);

        string? Watched() => evening.Client.Run(() => ServiceLocator.Resolve<PlayerManager>().SpectatorEntity.Value?.TrackedPlayerEntity.Value?.PlayerId.Value);
    }

    [Fact]
    public void A_death_that_arrives_late_still_names_the_killer()
    {
        evening.Play(1);
        var matches = evening.Matches;
        var own = matches.Session.PlayersInMatch.Single(player => player.IsHumanPlayer);
        var bot = matches.Session.PlayersInMatch.First(player => !player.IsHumanPlayer);
        matches.Server.Run(() =>
        {
            own.Settings.DamageEvent.TriggerDamage(500, 1, own.AbilitySystemCharacter, bot.AbilitySystemCharacter, null, 0, 500);
            own.ServerCmdKillSelf();
        });
        for (var frame = 0; frame < 90; frame++)
            matches.StepServer();

        matches.RunUntil(evening.Shows<MatchSpectateStartView>);
        Assert.Equal(bot.PlayerName.Value, evening.Find<MatchSpectateStartView>().PlayerIdText.Text);
    }

    [Fact]
    public void The_pointer_is_hidden_in_a_match_and_a_late_click_does_not_disable_the_keys_in_menus()
    {
        using var visible = new Evening(isSeen: true);
        visible.Play(1);
        Assert.False(visible.Client.Input.Pointer.IsShown);

        visible.Win();
        visible.Matches.Run(0.2);
        visible.Client.Input.Pointer.Buttons.Press(MouseButton.Left);
        visible.Matches.Run(0.1);
        visible.Client.Input.Pointer.Buttons.Release(MouseButton.Left);
        visible.Matches.Run(0.1);
        Assert.Null(visible.Client.Selection.Selected);
        visible.Press(Key.Enter);
        visible.Play(1);
    }

    [Fact]
    public void No_reload_hint_is_shown_after_the_connection_is_lost()
    {
        using var visible = new Evening(isSeen: true);
        visible.Play(1);
        var alert = visible.Client.Run(ServiceLocator.Resolve<ReloadAlertViewModel>);
        visible.Client.Run(() => NetworkManager.Instance!.Client.Stop());
        visible.Matches.RunUntil(visible.Shows<GenericPopupView>);
        Assert.False(alert.IsShowingReloadAlert.Value);
    }

    [Fact]
    public void The_D_pad_moves_the_selection_in_menus()
    {
        var selected = evening.Client.Selection.Selected;
        var gamepad = evening.Client.Input.Gamepads[0];
        gamepad.IsConnected = true;
        gamepad.Buttons.Press(GamepadButton.Left);
        evening.Matches.Run(0.1);
        Assert.NotNull(selected);
        Assert.NotEqual(selected, evening.Client.Selection.Selected);
    }

    [Fact]
    public void An_error_keeps_the_selection_while_the_lobby_opens_below_it()
    {
        evening.Play();
        evening.Win();
        evening.Return();
        evening.Matches.RunUntil(() => evening.Client.Run(() => evening.Client.Scenes.FindComponent<LobbyView>()) is { IsInteractable: false });
        evening.Client.Run(() => ErrorMessageHelper.ShowErrorMessage("api_error_unknown").Subscribe());
        evening.Matches.RunUntil(() => evening.IsLobbyReady && evening.Shows<GenericPopupView>());

        evening.Press(Key.Enter);
        evening.Matches.Run(1);
        Assert.Equal((ClientState.Start, false), (evening.State, evening.Shows<GenericPopupView>()));
    }

    [Fact]
    public void Errors_about_the_account_are_shown_only_after_the_match()
    {
        evening.Play();
        evening.Client.Run(() => Observable.Throw<Unit>(new WebRequestException("No response.")).OrExplain().Subscribe());
        evening.Matches.Run(2);
        Assert.False(evening.Shows<GenericPopupView>());

        evening.Win();
        evening.Return();
        evening.Matches.RunUntil(() => evening.IsLobbyReady && evening.Shows<GenericPopupView>());
    }

    [Theory]
    [InlineData(ClientState.WaitingForPlayers)]
    [InlineData(ClientState.WaitingForPlayers, Key.Escape)]
    [InlineData(ClientState.MatchFound)]
    [InlineData(ClientState.Intro)]
    [InlineData(ClientState.WaitingToStart)]
    [InlineData(ClientState.InGame)]
    [InlineData(ClientState.WaitingToSpectate)]
    [InlineData(ClientState.Spectating)]
    public void Losing_the_server_shows_an_error_and_the_player_can_play_again(ClientState state, Key answer = Key.Enter)
    {
        if (state.IsSpectating())
        {
            evening.Play();
            evening.Fall();
        }
        else
        {
            evening.Press(Key.Enter);
        }

        evening.Matches.RunUntil(() => evening.State == state, atMost: 60);
        evening.Client.Run(() => NetworkManager.Instance!.Client.Stop());
        evening.Matches.RunUntil(() => evening.State == ClientState.FailedConnectionWaitingForResponse);
        evening.Matches.Run(1);
        evening.Press(answer);
        evening.Matches.RunUntil(() => evening.IsLobbyReady);

        evening.Matches.RunTo(ServerMatchState.WaitingForPlayers);
        evening.Play();
    }

    /// <summary>
    /// The match starts and its server disappears in the same frame: the search has ended already, and the match has not begun
    /// yet.
    /// </summary>
    [Fact]
    public void Losing_the_server_just_as_the_match_starts_shows_an_error_too()
    {
        evening.Press(Key.Enter);
        evening.Matches.RunUntil(() => evening.State == ClientState.MatchFound, atMost: 60);
        evening.Client.Run(() =>
        {
            ServiceLocator.Resolve<MatchSessionModel>().MatchState.Value = ServerMatchState.Starting;
            NetworkManager.Instance!.Client.Stop();
        });
        evening.Matches.RunUntil(evening.Shows<GenericPopupView>);
        evening.Matches.Run(1);
        evening.Press(Key.Enter);
        evening.Matches.RunUntil(() => evening.IsLobbyReady);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Matchmaking_can_be_cancelled_at_any_time(bool playsAgain)
    {
        for (var delay = 0.0; delay < 6; delay = delay * 3 + 0.1)
        {
            if (playsAgain)
            {
                evening.Play();
                evening.Win();
            }

            evening.Press(Key.Enter);
            evening.Matches.Run(delay);
            evening.Matches.RunUntil(() =>
            {
                evening.Press(Key.Escape);
                return evening.State == ClientState.Start;
            });
            evening.Matches.RunUntil(() => evening.IsLobbyReady);
            Assert.Equal([LobbyScene.Name], evening.Client.Scenes.Loaded.Select(scene => scene.Name).Where(name => name != MatchScenes.First));
        }

        evening.Play(1);
        Assert.Empty(evening.Matches.Troubles);
    }

    [Fact]
    public void The_settings_show_the_address_of_the_chosen_server()
    {
        var lobby = evening.Find<LobbyViewModelProvider>();
        evening.Client.Run(() => lobby.Get<NavigatorViewModelProvider>()!.ViewModel.NavigateTo(lobby.Routes.Settings));
        evening.Matches.RunUntil(evening.Shows<SettingsView>);
        Assert.Contains($"server:{WholeMatches.Port}", evening.Texts);
    }

    [Fact]
    public void Spectators_see_their_place_when_time_is_up()
    {
        evening.Play();
        evening.Fall();
        evening.Matches.RunUntil(evening.Shows<MatchSpectatingView>);
        evening.Matches.Server.Run(() => ServiceLocator.Resolve<MatchStateEvents>().EndMatchEvent.OnNext(Unit.Default));
        evening.Matches.RunUntil(evening.Shows<PostMatchResultsView>);
        Assert.Contains("10th", evening.Texts);
    }

    [Fact]
    public void A_player_in_second_place_sees_it_even_if_the_server_is_lost_before_the_winner_is_shown()
    {
        evening.Play();
        var players = evening.Matches.Session.PlayersInMatch;
        evening.Matches.Decide(players.Single(player => player.IsHumanPlayer), players.First(player => !player.IsHumanPlayer));
        evening.Fall();
        evening.Matches.RunUntil(() => evening.State == ClientState.PostMatch);
        evening.Client.Run(() => NetworkManager.Instance!.Client.Stop());
        evening.Matches.RunUntil(evening.Shows<PostMatchResultsView>);
        Assert.Contains("2nd", evening.Texts);
    }
}
