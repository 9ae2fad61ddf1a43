using Borvane.Client.Lobby;
using Borvane.Client.Match.Phases;
using Borvane.Client.Progression;
using Borvane.Client.Rewards;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Protocol.Quests;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>The progress and rewards of a match, only with the keyboard.</summary>
public sealed class QuestFlowTests : IDisposable
{
    private readonly TestPlayer player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void The_XP_of_a_completed_quest_raises_the_level_whose_reward_can_be_claimed()
    {
        player.Matches.RunUntil(() => Quests is not null);
        var quest = Quests!.QuestProgress[0];
        quest.QuestItemId = "id_quest_play_matches";
        quest.CurrentProgress = 2;
        player.Play();
        player.Win();
        player.Return();
        player.Matches.RunUntil(() => player.IsLobbyReady);
        Assert.False(player.Client.Run(() => ServiceLocator.Resolve<QuestRedDotNotificationViewModel>().Viewed.Value));

        player.Client.Run(() => player.Find<LobbyView>().ViewModel!.OpenQuestCommand.Execute());
        player.Matches.Run(3);
        player.Press(Key.Enter);
        Collect();
        Assert.Equal((3, 101), (Count("account_level"), Count("soft")));

        player.Matches.RunUntil(player.Shows<LevelPopupView>);
        player.Press(Key.Enter);
        player.Matches.RunUntil(player.Shows<PlayerProgressionView>);
        player.Matches.Run(1);
        player.Press(Key.Enter);
        Collect();
        Assert.Equal(27, Count("hard"));

        player.Matches.RunUntil(player.Shows<PlayerProgressionView>);
        player.Matches.Run(1);
        player.Press(Key.Left);
        player.Press(Key.Enter);
        Collect();
        Assert.Equal(251, Count("soft"));

        player.Matches.RunUntil(player.Shows<PlayerProgressionView>);
        player.Press(Key.Escape);
        player.Matches.RunUntil(() => player.IsLobbyReady);
        Assert.Empty(player.Matches.Errors);
    }

    [Fact]
    public void New_quests_arrive_when_the_countdown_ends_even_if_the_clock_was_set()
    {
        player.Client.Run(() => player.Find<LobbyView>().ViewModel!.OpenQuestCommand.Execute());
        player.Matches.Run(3);
        var end = Quests!.NextRefresh.ToDateTime();
        player.Client.Run(() => World.Current.Clock.Set(end.AddSeconds(-2), tolerance: default));
        player.Matches.RunUntil(() => Quests!.NextRefresh.ToDateTime() > end, atMost: 5);
    }

    [Fact]
    public void An_error_keeps_the_selection_if_a_screen_opens_at_the_same_time()
    {
        var error = player.Client.Translations[ScriptTerms.ui_quest_service_general_error];
        player.Client.Run(() =>
        {
            player.Find<PlayerXpLevelView>().PlayerProgressionButton.Use();
            ErrorMessageHelper.ShowErrorMessage(ScriptTerms.ui_quest_service_general_error).Subscribe();
        });
        player.Matches.Run(2);
        Assert.Contains(error, player.Texts);

        player.Press(Key.Enter);
        player.Matches.Run(1);
        Assert.DoesNotContain(error, player.Texts);
        Assert.True(player.Shows<PlayerProgressionView>());
    }

    [Fact]
    public void New_players_complete_a_quest_within_two_matches_even_if_they_lose()
    {
        player.Matches.RunUntil(() => Quests is not null);
        for (var round = 0; round < 2; round++)
        {
            player.Play(1);
            player.Die();
            player.Matches.RunUntil(player.Shows<MatchSpectatingView>);
            player.Client.Run(() => player.Find<MatchSpectateView>().QuitButton.Use());
            player.Matches.RunUntil(player.Shows<PostMatchResultsView>);
            player.Press(Key.Escape);
            player.Matches.RunUntil(() => player.IsLobbyReady);
            player.Matches.RunTo(ServerMatchState.WaitingForPlayers);
        }

        Assert.Contains(Quests!.QuestProgress, quest => quest.QuestState == QuestState.Completed);
    }

    private QuestProgressionData? Quests => player.Client.Run(() => ServiceLocator.Resolve<IQuestService>().QuestProgressionData.Value);

    private void Collect()
    {
        player.Matches.RunUntil(player.Shows<RewardsSummaryView>);
        player.Matches.Run(0.5);
        player.Press(Key.Enter);
    }

    private int Count(string currency) => player.Client.Run(() =>
        ServiceLocator.Resolve<IInventoryRepository>().FindByItemId($"id_item_currency_{currency}")?.Quantity ?? 0);
}
