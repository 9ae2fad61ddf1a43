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
public sealed class QuestEveningTests : IDisposable
{
    private readonly Evening evening = new();

    public void Dispose() => evening.Dispose();

    [Fact]
    public void The_XP_of_a_completed_quest_raises_the_level_whose_reward_can_be_claimed()
    {
        evening.Matches.RunUntil(() => Quests is not null);
        var quest = Quests!.QuestProgress[0];
        quest.QuestItemId = "id_quest_play_matches";
        quest.CurrentProgress = 2;
        evening.Play();
        evening.Win();
        evening.Return();
        evening.Matches.RunUntil(() => evening.IsLobbyReady);
        Assert.False(evening.Client.Run(() => ServiceLocator.Resolve<QuestRedDotNotificationViewModel>().Viewed.Value));

        evening.Client.Run(() => evening.Find<LobbyView>().ViewModel!.OpenQuestCommand.Execute());
        evening.Matches.Run(3);
        evening.Press(Key.Enter);
        Collect();
        Assert.Equal((3, 101), (Count("account_level"), Count("soft")));

        evening.Matches.RunUntil(evening.Shows<LevelPopupView>);
        evening.Press(Key.Enter);
        evening.Matches.RunUntil(evening.Shows<PlayerProgressionView>);
        evening.Matches.Run(1);
        evening.Press(Key.Enter);
        Collect();
        Assert.Equal(27, Count("hard"));

        evening.Matches.RunUntil(evening.Shows<PlayerProgressionView>);
        evening.Matches.Run(1);
        evening.Press(Key.Left);
        evening.Press(Key.Enter);
        Collect();
        Assert.Equal(251, Count("soft"));

        evening.Matches.RunUntil(evening.Shows<PlayerProgressionView>);
        evening.Press(Key.Escape);
        evening.Matches.RunUntil(() => evening.IsLobbyReady);
        Assert.Empty(evening.Matches.Troubles);
    }

    [Fact]
    public void An_error_keeps_the_selection_if_a_screen_opens_at_the_same_time()
    {
        var error = evening.Client.Translations[ScriptTerms.ui_quest_service_general_error];
        evening.Client.Run(() =>
        {
            evening.Find<PlayerXpLevelView>().PlayerProgressionButton.Use();
            ErrorMessageHelper.ShowErrorMessage(ScriptTerms.ui_quest_service_general_error).Subscribe();
        });
        evening.Matches.Run(2);
        Assert.Contains(error, evening.Texts);

        evening.Press(Key.Enter);
        evening.Matches.Run(1);
        Assert.DoesNotContain(error, evening.Texts);
        Assert.True(evening.Shows<PlayerProgressionView>());
    }

    [Fact]
    public void New_players_complete_a_quest_within_two_matches_even_if_they_lose()
    {
        evening.Matches.RunUntil(() => Quests is not null);
        for (var round = 0; round < 2; round++)
        {
            evening.Play(1);
            evening.Fall();
            evening.Matches.RunUntil(evening.Shows<MatchSpectatingView>);
            evening.Client.Run(() => evening.Find<MatchSpectateView>().QuitButton.Use());
            evening.Matches.RunUntil(evening.Shows<PostMatchResultsView>);
            evening.Press(Key.Escape);
            evening.Matches.RunUntil(() => evening.IsLobbyReady);
            evening.Matches.RunTo(ServerMatchState.WaitingForPlayers);
        }

        Assert.Contains(Quests!.QuestProgress, quest => quest.QuestState == QuestState.Completed);
    }

    private QuestProgressionData? Quests => evening.Client.Run(() => ServiceLocator.Resolve<IQuestService>().QuestProgressionData.Value);

    private void Collect()
    {
        evening.Matches.RunUntil(evening.Shows<RewardsSummaryView>);
        evening.Matches.Run(0.5);
        evening.Press(Key.Enter);
    }

    private int Count(string currency) => evening.Client.Run(() =>
        ServiceLocator.Resolve<IInventoryRepository>().FindByItemId($"id_item_currency_{currency}")?.Quantity ?? 0);
}
