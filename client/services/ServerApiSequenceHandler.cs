namespace Borvane.Client.Services;

/// <summary>Loads what the lobby shows of the player.</summary>
public static class ServerApiSequenceHandler
{
    /// <summary>The inventory first, as quests depend on how many heroes there are; then all else at once.</summary>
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

    /// <summary>All that the player has reached, and what waits for him.</summary>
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
