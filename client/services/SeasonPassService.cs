using Borvane.Game.Core;
using Borvane.Protocol.Progression;
using Mixed;
using SeasonPass = Borvane.Game.Core.SeasonPass;

namespace Borvane.Client.Services;

/// <summary>The current season: its prices, and the player's progress and rewards.</summary>
public interface ISeasonPassService
{
    IReadOnlyReactiveProperty<bool> HasActiveSeasonPass { get; }

    IReadOnlyReactiveProperty<SeasonPassProgressResponse?> SeasonPassProgress { get; }

    IReadOnlyReactiveProperty<SeasonPassConfigResponse?> SeasonPassConfig { get; }

    IObservable<Unit> FetchSeasonPassConfig();

    /// <summary>Throws if the configuration, which names the season, is not fetched yet.</summary>
    IObservable<Unit> FetchSeasonPassProgress();

    IObservable<ClaimRewardResponse> ClaimSeasonPassPathReward(ClaimSeasonPassRewardRequest request);

    IObservable<SeasonPassPurchaseResponse> PurchaseSeasonPassPremium(SeasonPassPremiumPurchaseRequest request);

    IObservable<SeasonPassPurchaseResponse> PurchaseSeasonPassCatchUp(SeasonPassCatchUpPurchaseRequest request);

    /// <summary>Claims the rewards from seasons that have ended.</summary>
    IObservable<ClaimAllRewardsResponse> ClaimUnclaimedRewards();
}

/// <inheritdoc cref="ISeasonPassService"/>
public sealed class SeasonPassService : ISeasonPassService
{
    private readonly ISeasonPassRepository seasonPassRepository;
    private readonly IInventoryRepository inventoryRepository;
    private readonly IItemRepository itemRepository;
    private readonly BackendClient server;
    private readonly SeasonEnd end;
    private readonly ReactiveProperty<SeasonPassConfigResponse?> seasonPassConfig = new();
    private readonly ReactiveProperty<SeasonPassProgressResponse?> seasonPassProgress = new();

    public SeasonPassService(
        ISeasonPassRepository seasonPassRepository,
        IWebService webService,
        Profile profile,
        CompositeDisposable disposables,
        IInventoryRepository inventoryRepository,
        IItemRepository itemRepository)
    {
        this.seasonPassRepository = seasonPassRepository;
        this.inventoryRepository = inventoryRepository;
        this.itemRepository = itemRepository;
        server = new(webService, profile.MetaServer, "/api/v1/season-pass");
        end = new(seasonPassProgress, disposables);
    }

    public IReadOnlyReactiveProperty<bool> HasActiveSeasonPass => end.IsAhead;

    public IReadOnlyReactiveProperty<SeasonPassProgressResponse?> SeasonPassProgress => seasonPassProgress;

    public IReadOnlyReactiveProperty<SeasonPassConfigResponse?> SeasonPassConfig => seasonPassConfig;

    public IObservable<Unit> FetchSeasonPassConfig() => server.Get<SeasonPassConfigResponse>("/config").Do(config =>
    {
        // An empty reply looks as if there were no season, so it is refused while one is running. Without prices, everything would
        // seem to be free.
        if (config.SeasonPassId.Length == 0 ? HasActiveSeasonPass.Value : config.Config is null)
            throw new RefusedReplyException("The backend returned no season, or no prices for it.");

        seasonPassConfig.SetValueAndForceNotify(config);
    }).AsUnit();

    public IObservable<Unit> FetchSeasonPassProgress()
    {
        if (seasonPassConfig.Value is not { } config)
            throw new InvalidOperationException("Season pass config is not fetched yet");

        return server.Get<SeasonPassProgressResponse>($"/progress/{Uri.EscapeDataString(config.SeasonPassId)}")
            .Do(progress =>
            {
                if (config.SeasonPassId.Length > 0 && progress is not { SeasonPassId.Length: > 0, EndTime: not null })
                    throw new RefusedReplyException("The backend returned no season progress.");
            })

            // Between two seasons there is no progress to find.
            .Catch((WebRequestException error) => error.Status is 400 or 404 && !HasActiveSeasonPass.Value
                ? Observable.Return(new SeasonPassProgressResponse())
                : Observable.Throw<SeasonPassProgressResponse>(error))
            .Do(Take)
            .AsUnit();
    }

    public IObservable<ClaimRewardResponse> ClaimSeasonPassPathReward(ClaimSeasonPassRewardRequest request) => server
        .Change<ClaimRewardResponse>("/claim-reward", request)
        .RefuseIf(static reply => reply is { Status: ClaimRewardStatus.Success, RewardItems.Count: 0 })
        .Do(reply =>
        {
            inventoryRepository.AddItems(reply.RewardItems.ToInventoryItems(itemRepository), notify: true);

            // Marks the reward as claimed here, so that it isn't offered again even if the next progress doesn't arrive.
            if (reply.Status != ClaimRewardStatus.Success || ProgressIn(request.SeasonPassId) is not { } progress)
                return;

            var claimed = request.Path == SeasonPassPath.Premium ? progress.PremiumPathRewardsClaimedIndexes : progress.FreePathRewardsClaimedIndexes;
            claimed.Add(request.RewardIndex);
        });

    public IObservable<SeasonPassPurchaseResponse> PurchaseSeasonPassPremium(SeasonPassPremiumPurchaseRequest request) =>
        server.Change<SeasonPassPurchaseResponse>("/purchase/premium", request).RefuseIf(IsEmpty).Do(reply =>
        {
            if (reply.Status == SeasonPassPurchaseStatus.PurchaseSuccess && ProgressIn(request.SeasonPassId) is { } progress)
                progress.PremiumPathPurchased = true;
        });

    public IObservable<SeasonPassPurchaseResponse> PurchaseSeasonPassCatchUp(SeasonPassCatchUpPurchaseRequest request) =>
        server.Change<SeasonPassPurchaseResponse>("/purchase/catch-up", request).RefuseIf(IsEmpty);

    public IObservable<ClaimAllRewardsResponse> ClaimUnclaimedRewards() => server.Change<ClaimAllRewardsResponse>("/claim-old-rewards").Do(reply =>
    {
        if (reply.Status == ClaimRewardStatus.Success)
            seasonPassProgress.Value?.OldPathRewardsToClaim.Clear();
    });

    private static bool IsEmpty(SeasonPassPurchaseResponse reply) =>
        reply is { Status: SeasonPassPurchaseStatus.PurchaseSuccess, PlayerInventory: null };

    /// <summary>Null if another season is running by now.</summary>
    private SeasonPassProgressResponse? ProgressIn(string season) => seasonPassProgress.Value?.SeasonPassId == season ? seasonPassProgress.Value : null;

    private void Take(SeasonPassProgressResponse progress)
    {
        if (seasonPassRepository.TryGetValue(progress.SeasonPassId, out var season))
            inventoryRepository.Count(season, progress, itemRepository);

        seasonPassProgress.SetValueAndForceNotify(progress);
    }
}

/// <summary>Watches a season's end: at once, then every second.</summary>
internal sealed class SeasonEnd
{
    private readonly ReactiveProperty<bool> isAhead = new();

    public SeasonEnd(IObservable<SeasonPassProgressResponse?> progress, CompositeDisposable disposables) => disposables.Add(progress
        .WhereNotNull()
        .Select(season => World.Current.Every(1).StartWith(0).Select(_ => season.EndTime?.Seconds ?? 0))
        .Switch()
        .Subscribe(end => isAhead.Value = end - new DateTimeOffset(World.Current.Clock.UtcNow).ToUnixTimeSeconds() > 0));

    /// <summary>Whether the season is still running. False before the first one.</summary>
    public IReadOnlyReactiveProperty<bool> IsAhead => isAhead;
}

/// <summary>Puts a season's level and experience into the inventory, which holds all currencies.</summary>
internal static class SeasonCurrencies
{
    public static void Count(this IInventoryRepository inventory, SeasonPass season, SeasonPassProgressResponse progress, IItemRepository items) =>
        inventory.UpdateUnequippedItems(
        [
            season.LevelCurrencyItemData.ToInventoryItem(items, progress.SeasonPassLevel),
            season.CurrencyRequirementData.CurrencyItemData.ToInventoryItem(items, progress.SeasonPassProgress),
        ]);
}
