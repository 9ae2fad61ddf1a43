namespace Borvane.Client.Services;

/// <summary>Loads what the lobby shows of the player.</summary>
public static class ServerApiSequenceHandler
{
    /// <summary>The inventory first, as quests depend on how many heroes there are; then all else at once.</summary>
    public static IObservable<Unit> FetchPlayerData()
    {
        var session = ServiceLocator.Resolve<SessionModel>();
        var inventory = ServiceLocator.Resolve<IInventoryService>();
        var quests = ServiceLocator.Resolve<IQuestService>();
        var progression = ServiceLocator.Resolve<IPlayerProgressionService>();
        var season = ServiceLocator.Resolve<ISeasonPassService>();
        var gift = ServiceLocator.Resolve<IDailyRewardService>();
        return Observable.Defer(() =>
        {
            session.SetHasFetchedPlayerData(false);
            session.SetHasFetchedDailyReward(false);
            return inventory.FetchInventory().Do(_ => session.SetHasFetchedPlayerData(true)).LastAsync();
        }).SelectMany(_ => Observable.Merge(
            season.FetchSeasonPassConfig().LastAsync().SelectMany(_ => season.FetchSeasonPassProgress()),
            progression.FetchPlayerProgression().AsUnit(),
            Observable.Defer(quests.GetDailyQuests).AsUnit(),
            gift.FetchDailyRewardData().Do(_ => session.SetHasFetchedDailyReward(true)).AsUnit()).LastAsync());
    }
}
