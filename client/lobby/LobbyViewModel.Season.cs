using Borvane.Client.Progression;
using Borvane.Client.Season;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Protocol.Progression;

namespace Borvane.Client.Lobby;

/// <content>Tells the player that a season has ended and another has begun.</content>
public sealed partial class LobbyViewModel
{
    private readonly ISeasonPassService seasonPassService = ServiceLocator.Resolve<ISeasonPassService>();
    private readonly IPlayerSessionModel playerSession = ServiceLocator.Resolve<IPlayerSessionModel>();
    private readonly ReactiveProperty<bool> showSeasonRolledOver = new();
    private readonly GenericPopupViewModel genericPopupViewModel;
    private bool hasOfferedRewards;

    /// <summary>Whether the season has ended since the lobby was last shown.</summary>
    public IReadOnlyReactiveProperty<bool> ShowSeasonRolledOver => showSeasonRolledOver;

    public SeasonPassXpLevelViewModel SeasonPassXpLevelViewModel { get; }

    /// <summary>Goes on while other screens are shown. Messages wait until the daily gift is done.</summary>
    private void WatchSeasons(CompositeDisposable sceneDisposable)
    {
        seasonPassService.HasActiveSeasonPass.Pairwise()
            .CombineLatest(isHandlingDailyRewardPrompt, static (season, isGiving) => season is { Previous: true, Current: false } && !isGiving)
            .WhereTrue()
            .Listen(this, sceneDisposable, _ => showSeasonRolledOver.Value = true);

        // After a match the player's data is there already: wait until the lobby is shown.
        Activator.IsActivated
            .FirstTrue()
            .SelectMany(_ => session.HasFetchedPlayerData.CombineLatest(
                seasonPassService.SeasonPassProgress, isHandlingDailyRewardPrompt, static (hasData, progress, isGiving) => hasData && !isGiving ? progress : null))
            .WhereNotNull()
            .Listen(this, sceneDisposable, Greet);
    }

    private void FetchNextSeason(CompositeDisposable group)
    {
        showSeasonRolledOver.Value = false;
        showSeasonRolledOver.WhereTrue()
            .SelectMany(_ => seasonPassService.FetchSeasonPassConfig().LastAsync()
                .SelectMany(_ => seasonPassService.FetchSeasonPassProgress())
                .Do(_ => showSeasonRolledOver.Value = false)
                .OrExplain())
            .Listen(this, group, static _ => { });
    }

    private void Greet(SeasonPassProgressResponse progress)
    {
        if (progress.EndTime is not { Seconds: var seconds })
            return;

        // The end of an endless season may be too large for an int.
        var end = (int)Math.Min(seconds, int.MaxValue);
        var isFirst = !playerSession.TryGetCurrentActiveSeasonEndTime(out var last);
        playerSession.SetCurrentActiveSeasonEndTime(end);
        var isNew = !isFirst && last < end;
        if (isNew)
            playerSession.SetPreviousSeasonExpired();

        // Rewards that could not be claimed are offered once more on each visit to the lobby.
        if (!isNew && (isFirst || hasOfferedRewards || progress.OldPathRewardsToClaim.Count == 0))
            return;

        hasOfferedRewards = true;
        NewSeason.ShowNewSeasonPopup(progress.OldPathRewardsToClaim, genericPopupViewModel, navigator, isNew).Subscribe(this, static _ => { });
    }
}
