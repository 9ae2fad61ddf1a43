using Borvane.Client.Flow.Matchmaking;
using Borvane.Client.Flow.State;
using Borvane.Client.Lobby;
using Borvane.Client.Progression;
using Borvane.Client.Rewards;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Core;
using WQZ;
using MessageCase = Borvane.Protocol.Matchmaking.MatchmakingMessage.MessageOneofCase;
using Status = Borvane.Protocol.Authentication.AuthResponse.Types.Status;

namespace Borvane.Tests.Client;

/// <summary>Playing with a backend, from the sign-in on.</summary>
public sealed class OnlineFlowTests : IDisposable
{
    private readonly OnlineMatches online = new();
    private readonly OnlineBackend backend;
    private readonly WholeMatches matches;

    public OnlineFlowTests()
    {
        backend = online.Backend;
        matches = online.Matches;
    }

    public void Dispose() => online.Dispose();

    [Fact]
    public void A_player_can_sign_in_through_the_browser_and_play_several_matches()
    {
        var ann = online.StartClient("ann");
        online.SignIn(ann);
        Assert.Equal("local", ann.Client.Run(GameLiftPinger.GetRegion));
        for (var round = 0; round < 2; round++)
        {
            ann.Play();
            Assert.Equal(["ann"], matches.Session.PlayersInMatch.Where(player => player.IsHumanPlayer).Select(player => player.PlayerId.Value));
            ann.Win();
            ann.Return();
            matches.RunUntil(() => ann.IsLobbyReady);
            matches.RunTo(ServerMatchState.WaitingForPlayers);
        }

        Assert.Empty(matches.Errors);
    }

    [Fact]
    public void Play_again_joins_the_match_even_if_the_matchmaking_disconnects_after_sending_the_server_address()
    {
        var ann = online.StartClient("ann");
        online.SignIn(ann);
        ann.Play();
        ann.Win();
        matches.RunTo(ServerMatchState.WaitingForPlayers);
        backend.Matchmaking.Ignored = MessageCase.MatchCreated;
        ann.Press(Key.Enter);
        matches.RunUntil(() => ann.Texts.Contains("1 / 10"));
        backend.Matchmaking.Disconnect("ann");
        matches.RunUntil(() => ann.State == ClientState.InGame, atMost: 60);
    }

    [Fact]
    public void The_XP_of_a_match_raises_the_level_in_the_lobby()
    {
        var ann = online.StartClient("ann");
        backend.Inventory = ann.Client.Run(() => new OnlineInventory());
        online.SignIn(ann);
        ann.Play();
        var level = LevelOf(ann);
        backend.Inventory.Earn(5000);
        ann.Win();
        ann.Return();
        matches.RunUntil(() => ann.IsLobbyReady);
        matches.RunUntil(() => LevelOf(ann) > level, atMost: 2);
    }

    [Fact]
    public void The_account_is_loaded_even_if_the_player_opens_the_quests_right_after_the_sign_in()
    {
        backend.SecondsToAnswer = 1;
        var ann = online.StartClient("ann");
        ann.Press(Key.Enter);
        matches.RunUntil(() => ann.Client.Run(() => ann.Find<LobbyView>()) is { IsActivated: true });
        Assert.Empty(ann.Client.Run(() => ServiceLocator.Resolve<IInventoryRepository>().Inventory.Value));
        ann.Client.Run(() => ann.Find<LobbyView>().ViewModel!.OpenQuestCommand.Execute());
        matches.RunUntil(ann.Shows<QuestPanelView>);
        matches.RunUntil(() => ann.Client.Run(() => ServiceLocator.Resolve<SessionModel>() is { HasFetchedPlayerData.Value: true, HasFetchedDailyReward.Value: true }));
        Assert.NotEmpty(ann.Client.Run(() => ServiceLocator.Resolve<IInventoryRepository>().Inventory.Value));
    }

    [Fact]
    public void A_hero_keeps_its_equipment_from_earlier_sessions()
    {
        string[] worn = ["id_item_gadget_grenade_rainbow_legendary", "id_item_perk_gunner_vampire_02"];
        backend.EquippedItems.AddRange(worn);
        var ann = online.StartClient("ann");
        online.SignIn(ann);
        ann.Play(1);
        var loadOut = matches.Session.PlayersInMatch.Single(player => player.IsHumanPlayer).PlayerLoadOutData.Value!;
        Assert.Equal(worn, loadOut.PerksSlotData.Select(perk => perk.ItemId).Prepend(loadOut.GadgetItemId).Take(worn.Length));

        // The default perks of the hero's class fill the free slots.
        Assert.Equal(3, loadOut.PerksSlotData.Count);
    }

    [Fact]
    public void Rewards_of_the_last_season_are_offered_until_they_have_been_claimed()
    {
        backend.UnclaimedRewards.Add("id_item_supply_crate_hero_perk_uncommon");
        backend.RefusesClaims = true;
        var ann = online.StartClient("ann");
        online.SignIn(ann);
        matches.Run(1);
        PlayAndClaim();
        matches.RunUntil(ann.Shows<GenericPopupView>);
        matches.Run(1);
        ann.Press(Key.Enter);
        matches.RunUntil(() => ann.IsLobbyReady);

        backend.RefusesClaims = false;
        PlayAndClaim();
        matches.RunUntil(() => ann.IsLobbyReady);
        Assert.Empty(backend.UnclaimedRewards);

        void PlayAndClaim()
        {
            ann.Play();
            ann.Win();
            ann.Return();
            matches.RunUntil(() => ann.Texts.Contains("Rewards waiting: 1"));
            matches.Run(1);
            ann.Press(Key.Enter);
            matches.RunUntil(ann.Shows<RewardsSummaryView>);
            matches.Run(1);
            ann.Press(Key.Enter);
            matches.Run(0.5);
        }
    }

    [Theory]
    [InlineData(Status.ClientUpdateRequired, "There is a newer version", "https://nexaport.example/download")]
    [InlineData(Status.MaintenanceInProgress, "down for maintenance", null)]
    public void A_refused_player_is_told_why_and_can_sign_in_later(Status refusal, string reason, string? page)
    {
        backend.Login = refusal;
        var ann = online.StartClient("ann");
        ann.Press(Key.Enter);
        matches.RunUntil(ann.Shows<GenericPopupView>);
        Assert.Contains(reason, ann.Find<GenericPopupView>().DescText!.Text, StringComparison.OrdinalIgnoreCase);
        ann.Press(Key.Enter);
        matches.Run(1);
        Assert.Equal(page is not null, backend.Pages.Exists(opened => opened.AbsoluteUri == page));

        // The player is still signed in on the platform, so the game does not open its page again.
        backend.Login = Status.Success;
        online.SignIn(ann);
        Assert.Single(backend.Pages, static opened => opened.AbsolutePath.Contains("external-login", StringComparison.Ordinal));
    }

    [Fact]
    public void Losing_the_backend_ends_the_match_and_the_player_can_play_again_once_it_is_back()
    {
        var ann = online.StartClient("ann");
        online.SignIn(ann);
        backend.IsDown = true;
        ann.Press(Key.Enter);
        ConfirmErrors(ann);
        ann.Play();
        backend.IsDown = true;
        ConfirmErrors(ann);
        matches.RunTo(ServerMatchState.WaitingForPlayers, atMost: 120);
        ann.Play();
    }

    private static int LevelOf(TestPlayer player) => player.Client.Run(() =>
        ServiceLocator.Resolve<IInventoryRepository>().FindByItemId("id_item_currency_account_level")!.Quantity);

    /// <summary>Closes the errors of the match and of the lobby. The backend is available again in between.</summary>
    private void ConfirmErrors(TestPlayer player)
    {
        matches.RunUntil(() => player.State == ClientState.FailedConnectionWaitingForResponse, atMost: 60);
        matches.Run(1);
        player.Press(Key.Enter);
        matches.RunUntil(() => player.State == ClientState.Start && player.Shows<GenericPopupView>());

        backend.IsDown = false;
        player.Press(Key.Enter);
        matches.Run(1);
        matches.RunUntil(() => player.IsLobbyReady && !player.Shows<GenericPopupView>());
    }
}
