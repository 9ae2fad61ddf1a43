namespace Borvane.Client.Services;

/// <summary>Loads the player's data for the lobby.</summary>
public static class ServerApiSequenceHandler
{
    /// <summary>
    /// Fetches the inventory first, as the quests depend on the number of heroes, then everything else in parallel.
    /// </summary>
    public static IObservable<Unit> FetchPlayerData()
    {
        var session = ServiceLocator.Resolve<SessionModel>();
        var inventory = ServiceLocator.Resolve<IInventoryService>();
        return Observable.Defer(() =>
        {
            session.SetHasFetchedPlayerData(false);
            session.SetHasFetchedDailyReward(false);
            return inventory.FetchInventory().Do(_ => session.SetHasFetchedPlayerData(true)).LastAsync();
        }).SelectMany(_ => FetchProgress());
    }

    /// <summary>Fetches the player's progress, quests and daily gifts.</summary>
    public static IObservable<Unit> FetchProgress()
    {
        var session = ServiceLocator.Resolve<SessionModel>();
        var season = ServiceLocator.Resolve<ISeasonPassService>();
        return Observable.Merge(
            season.FetchSeasonPassConfig().LastAsync().SelectMany(_ => season.FetchSeasonPassProgress()),
            ServiceLocator.Resolve<IPlayerProgressionService>().FetchPlayerProgression().AsUnit(),
            Observable.Defer(ServiceLocator.Resolve<IQuestService>().GetDailyQuests).AsUnit(),
            ServiceLocator.Resolve<IDailyRewardService>().FetchDailyRewardData().Do(_ => session.SetHasFetchedDailyReward(true)).AsUnit()).LastAsync();
    }
}
