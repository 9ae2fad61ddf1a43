using System.Reactive;
using System.Reactive.Linq;
using System.Text.RegularExpressions;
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
public sealed class GameFlowTests : IDisposable
{
    private readonly TestPlayer player = new();

    public void Dispose() => player.Dispose();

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
        foreach (var board in player.Find<Signpost>().Boards)
        {
            var button = player.Find<LobbyView>().Object.Find(board.Sign)!;
            player.Client.Run(button.Get<Button>()!.Use);
            player.Matches.RunUntil(() => button.Get<ButtonClickAnalytics>()!.DestinationRoute!.IsActivated.Value);

            // Some screens open with a hint above them.
            for (var presses = 0; presses < 3 && !player.IsLobbyReady; presses++)
            {
                player.Matches.Run(1);
                player.Press(Key.Escape);
                player.Matches.Run(1);
            }

            Assert.True(player.IsLobbyReady, board.Sign);
        }
    }

    [Fact]
    public void The_search_shows_as_many_players_and_bots_as_taken_seats()
    {
        player.Matches.RunUntil(() => player.IsLobbyReady);
        player.Press(Key.Enter);
        var seen = new HashSet<(int Seats, int Characters)>();
        player.Matches.RunUntil(() =>
        {
            var texts = player.Texts;
            var seats = Regex.Match(texts, @"(\d+) / 10(?!\d)");
            var characters = Regex.Match(texts, @"Players: (\d+), bots: (\d+)");
            if (seats.Success && characters.Success)
                seen.Add((int.Parse(seats.Groups[1].Value), int.Parse(characters.Groups[1].Value) + int.Parse(characters.Groups[2].Value)));

            return player.State == ClientState.MatchFound;
        });
        Assert.Contains((10, 10), seen);
        Assert.All(seen, count => Assert.Equal(count.Seats, count.Characters));
    }

    [Fact]
    public void A_player_wins_plays_again_dies_spectates_and_returns_to_the_lobby()
    {
        player.Play();
        player.Win();
        Assert.Contains("1st", player.Texts);
        Assert.Equal(1, player.Client.Run(() => ServiceLocator.Resolve<MatchSessionModel>().QuestSummary.Value?.Rank));

        player.Play();
        player.Die();
        player.Matches.RunUntil(player.Shows<MatchSpectateStartView>);
        player.Matches.RunUntil(player.Shows<MatchSpectatingView>);
        player.Matches.Run(5);
        Assert.Equal(ServerMatchState.InGame, player.Matches.State);

        // While spectating, left and right switch between players, and the other keys for menus do nothing.
        foreach (var key in new[] { Key.Right, Key.Left })
        {
            var watched = Watched();
            player.Press(key);
            player.Matches.Run(0.5);
            Assert.NotEqual(watched, Watched());
        }

        player.Press(Key.Down);
        player.Press(Key.Enter);
        player.Matches.Run(0.5);
        Assert.True(player.Shows<MatchSpectatingView>());

        // The warning is not for spectators, as only the watched players are in danger.
        player.Matches.Server.Run(() => ServiceLocator.Resolve<IShrinkingRing>().UpdateCurrentRingData(new(500, 500), 1));
        player.Matches.Run(0.6);
        Assert.DoesNotContain(player.Client.Translations["ui_match_outside_ring"], player.Texts);

        player.Press(Key.Escape);
        player.Matches.RunUntil(player.Shows<PostMatchResultsView>);
        Assert.Contains("10th", player.Texts);

        player.Press(Key.Escape);
        player.Matches.RunUntil(() => player.IsLobbyReady);
        Assert.Empty(player.Matches.Errors);

        string? Watched() => player.Client.Run(() => ServiceLocator.Resolve<PlayerManager>().SpectatorEntity.Value?.TrackedPlayerEntity.Value?.PlayerId.Value);
    }

    [Fact]
    public void A_death_that_arrives_late_still_names_the_killer()
    {
        player.Play(1);
        var matches = player.Matches;
        var own = matches.Session.PlayersInMatch.Single(character => character.IsHumanPlayer);
        var bot = matches.Session.PlayersInMatch.First(character => !character.IsHumanPlayer);
        matches.Server.Run(() =>
        {
            own.Settings.DamageEvent.TriggerDamage(500, 1, own.AbilitySystemCharacter, bot.AbilitySystemCharacter, null, 0, 500);
            own.ServerCmdKillSelf();
        });
        for (var frame = 0; frame < 90; frame++)
            matches.StepServer();

        matches.RunUntil(player.Shows<MatchSpectateStartView>);
        Assert.Equal(bot.PlayerName.Value, player.Find<MatchSpectateStartView>().PlayerIdText.Text);
    }

    [Fact]
    public void The_pointer_is_hidden_in_a_match_and_a_late_click_does_not_disable_the_keys_in_menus()
    {
        using var visible = new TestPlayer(isSeen: true);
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

    /// <summary>Houses in front of the others would dissolve behind the winner.</summary>
    [Fact]
    public void Only_the_winner_is_kept_in_sight_at_the_end()
    {
        using var visible = new TestPlayer(isSeen: true);
        visible.Play(1);
        var matches = visible.Matches;
        matches.KillAllExcept(matches.Session.PlayersInMatch.Single(character => character.IsHumanPlayer));
        matches.RunUntil(() => visible.Texts.Contains("Victory"));
        var kept = Assert.Single(visible.Client.View.KeptInSight);
        Assert.True(kept.Object.GetInParents<PlayerEntity>()!.IsOwner);
    }

    [Fact]
    public void No_reload_hint_is_shown_after_the_connection_is_lost()
    {
        using var visible = new TestPlayer(isSeen: true);
        visible.Play(1);
        var alert = visible.Client.Run(ServiceLocator.Resolve<ReloadAlertViewModel>);
        visible.Client.Run(() => NetworkManager.Instance!.Client.Stop());
        visible.Matches.RunUntil(visible.Shows<GenericPopupView>);
        Assert.False(alert.IsShowingReloadAlert.Value);
    }

    [Fact]
    public void The_D_pad_moves_the_selection_in_menus()
    {
        var selected = player.Client.Selection.Selected;
        var gamepad = player.Client.Input.Gamepads[0];
        gamepad.IsConnected = true;
        gamepad.Buttons.Press(GamepadButton.Left);
        player.Matches.Run(0.1);
        Assert.NotNull(selected);
        Assert.NotEqual(selected, player.Client.Selection.Selected);
    }

    [Fact]
    public void An_error_keeps_the_selection_while_the_lobby_opens_below_it()
    {
        player.Play();
        player.Win();
        player.Return();
        player.Matches.RunUntil(() => player.Client.Run(() => player.Client.Scenes.FindComponent<LobbyView>()) is { IsInteractable: false });
        player.Client.Run(() => ErrorMessageHelper.ShowErrorMessage("api_error_unknown").Subscribe());
        player.Matches.RunUntil(() => player.IsLobbyReady && player.Shows<GenericPopupView>());

        player.Press(Key.Enter);
        player.Matches.Run(1);
        Assert.Equal((ClientState.Start, false), (player.State, player.Shows<GenericPopupView>()));
    }

    [Fact]
    public void Errors_about_the_account_are_shown_only_after_the_match()
    {
        player.Play();
        player.Client.Run(() => Observable.Throw<Unit>(new WebRequestException("No response.")).OrExplain().Subscribe());
        player.Matches.Run(2);
        Assert.False(player.Shows<GenericPopupView>());

        player.Win();
        player.Return();
        player.Matches.RunUntil(() => player.IsLobbyReady && player.Shows<GenericPopupView>());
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
            player.Play();
            player.Die();
        }
        else
        {
            player.Press(Key.Enter);
        }

        player.Matches.RunUntil(() => player.State == state, atMost: 60);
        player.Client.Run(() => NetworkManager.Instance!.Client.Stop());
        player.Matches.RunUntil(() => player.State == ClientState.FailedConnectionWaitingForResponse);
        player.Matches.Run(1);
        player.Press(answer);
        player.Matches.RunUntil(() => player.IsLobbyReady);

        player.Matches.RunTo(ServerMatchState.WaitingForPlayers);
        player.Play();
    }

    /// <summary>
    /// The match starts and its server disappears in the same frame: the search has ended already, and the match has not begun
    /// yet.
    /// </summary>
    [Fact]
    public void Losing_the_server_just_as_the_match_starts_shows_an_error_too()
    {
        player.Press(Key.Enter);
        player.Matches.RunUntil(() => player.State == ClientState.MatchFound, atMost: 60);
        player.Client.Run(() =>
        {
            ServiceLocator.Resolve<MatchSessionModel>().MatchState.Value = ServerMatchState.Starting;
            NetworkManager.Instance!.Client.Stop();
        });
        player.Matches.RunUntil(player.Shows<GenericPopupView>);
        player.Matches.Run(1);
        player.Press(Key.Enter);
        player.Matches.RunUntil(() => player.IsLobbyReady);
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
                player.Play();
                player.Win();
            }

            player.Press(Key.Enter);
            player.Matches.Run(delay);
            player.Matches.RunUntil(() =>
            {
                player.Press(Key.Escape);
                return player.State == ClientState.Start;
            });
            player.Matches.RunUntil(() => player.IsLobbyReady);
            Assert.Equal([LobbyScene.Name], player.Client.Scenes.Loaded.Select(scene => scene.Name).Where(name => name != MatchScenes.First));
        }

        player.Play(1);
        Assert.Empty(player.Matches.Errors);
    }

    [Fact]
    public void The_settings_show_the_address_of_the_chosen_server()
    {
        var lobby = player.Find<LobbyViewModelProvider>();
        player.Client.Run(() => lobby.Get<NavigatorViewModelProvider>()!.ViewModel.NavigateTo(lobby.Routes.Settings));
        player.Matches.RunUntil(player.Shows<SettingsView>);
        Assert.Contains($"server:{WholeMatches.Port}", player.Texts);
    }

    [Fact]
    public void Spectators_see_their_place_when_time_is_up()
    {
        player.Play();
        player.Die();
        player.Matches.RunUntil(player.Shows<MatchSpectatingView>);
        player.Matches.Server.Run(() => ServiceLocator.Resolve<MatchStateEvents>().EndMatchEvent.OnNext(Unit.Default));
        player.Matches.RunUntil(player.Shows<PostMatchResultsView>);
        Assert.Contains("10th", player.Texts);
    }

    [Fact]
    public void A_player_in_second_place_sees_it_even_if_the_server_is_lost_before_the_winner_is_shown()
    {
        player.Play();
        var players = player.Matches.Session.PlayersInMatch;
        player.Matches.KillAllExcept(players.Single(character => character.IsHumanPlayer), players.First(character => !character.IsHumanPlayer));
        player.Die();
        player.Matches.RunUntil(() => player.State == ClientState.PostMatch);
        player.Client.Run(() => NetworkManager.Instance!.Client.Stop());
        player.Matches.RunUntil(player.Shows<PostMatchResultsView>);
        Assert.Contains("2nd", player.Texts);
    }
}
