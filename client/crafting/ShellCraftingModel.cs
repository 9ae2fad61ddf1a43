using Borvane.Client.Inventory;
using Borvane.Client.Services;
using Borvane.Protocol.Crafting;
using Google.Protobuf.WellKnownTypes;

namespace Borvane.Client.Crafting;

/// <summary>The known prices of shells over a period.</summary>
/// <param name="BondingCurvePoints">Oldest first. It is always the same list.</param>
/// <param name="Refreshed">False while a request is running.</param>
public readonly record struct BondingCurveData(List<BondingCurvePoint> BondingCurvePoints, ReactiveProperty<bool> Refreshed);

/// <summary>The market for shells: the current price in fragments, how long that is valid, and earlier prices.</summary>
public sealed class ShellCraftingModel(ObjectPool<InventoryItemViewModel> inventoryItemViewModelPool) : IDisposable
{
    public const int MIN_QUANTITY = 1;
    public const int MAX_QUANTITY = 10;

    /// <summary>How long a price is valid if it seems to have expired when it arrives, because this computer's clock is ahead.</summary>
    private const long ShortestSeconds = 10;

    private readonly ReactiveProperty<long> shellPriceTimeRemainingToRefresh = new();
    private readonly ReactiveProperty<long> currentFragmentPrice = new();
    private readonly ReactiveProperty<float> fragmentPriceChange = new();

    public IReadOnlyDictionary<BondingCurveIntervalType, BondingCurveData> BondingCurves { get; } =
        System.Enum.GetValues<BondingCurveIntervalType>().ToDictionary(static interval => interval, static _ => new BondingCurveData([], new(true)));

    /// <summary>The seconds until the next price. Emits every second, even while they stay 0.</summary>
    public IReadOnlyReactiveProperty<long> ShellPriceTimeRemainingToRefresh => shellPriceTimeRemainingToRefresh;

    /// <summary>The price of one shell; 0 before it is known. Emits every new price, even if it is equal to the last.</summary>
    public IReadOnlyReactiveProperty<long> CurrentFragmentPrice => currentFragmentPrice;

    /// <summary>The last change of the price in percent, below 0 when shells became cheaper.</summary>
    public IReadOnlyReactiveProperty<float> FragmentPriceChange => fragmentPriceChange;

    public ReactiveProperty<int> CraftQuantity { get; } = new(MIN_QUANTITY);

    /// <summary>The player's fragments.</summary>
    public ReactiveProperty<InventoryItemViewModel?> RequiredInventoryItem { get; } = new();

    /// <summary>The period that the chart shows.</summary>
    public ReactiveProperty<BondingCurveIntervalType> SelectedDuration { get; } = new();

    private static ICraftingService CraftingService => ServiceLocator.Resolve<ICraftingService>();

    /// <summary>Counts down to the next price until the group is disposed. The first one is due at once.</summary>
    public void ActivateCountdown(CompositeDisposable disposables)
    {
        shellPriceTimeRemainingToRefresh.Value = 0;
        World.Current.Every(1).Listen(this, disposables, _ =>
            shellPriceTimeRemainingToRefresh.SetValueAndForceNotify(Math.Max(0, shellPriceTimeRemainingToRefresh.Value - 1)));
    }

    /// <summary>
    /// Fetches new prices for the selected period, and the current price. If anything goes wrong, it emits a failure and changes
    /// nothing.
    /// </summary>
    /// <param name="baseAssetId">The id of the item to pay with.</param>
    /// <param name="assetId">The id of the item to craft.</param>
    public IObservable<BondingCurveStatus> UpdateBondingCurveAndPrice(string baseAssetId, string assetId) => Observable.Defer(() =>
    {
        var curve = BondingCurves[SelectedDuration.Value];
        var request = FormBondingCurveRequest(baseAssetId, assetId, curve.BondingCurvePoints, SelectedDuration.Value, getCurrentPrice: true);
        if (request.FromTime.Equals(request.ToTime))
            return UpdatePrice(baseAssetId, assetId);

        return Await(curve, () => CraftingService.RequestBondingCurve(request).Select(reply =>
        {
            if (reply.Status != BondingCurveStatus.Successful || !TryApply(reply.Price, nameof(ICraftingService.RequestBondingCurve)))
                return BondingCurveStatus.Failed;

            Keep(reply, curve);
            return reply.Status;
        }));
    });

    /// <summary>Fetches only new prices for the selected period.</summary>
    /// <inheritdoc cref="UpdateBondingCurveAndPrice"/>
    public IObservable<BondingCurveStatus> UpdateBondingCurve(string baseAssetId, string assetId) => Observable.Defer(() =>
    {
        var interval = SelectedDuration.Value;
        var curve = BondingCurves[interval];
        return Await(curve, () =>
        {
            var request = FormBondingCurveRequest(baseAssetId, assetId, curve.BondingCurvePoints, interval, getCurrentPrice: false);
            if (request.FromTime.Equals(request.ToTime))
                return Observable.Return(BondingCurveStatus.Successful);

            return CraftingService.RequestBondingCurve(request).Select(reply =>
            {
                if (reply.Status == BondingCurveStatus.Successful)
                    Keep(reply, curve);

                return reply.Status;
            });
        });
    });

    /// <summary>Fetches only the current price.</summary>
    /// <inheritdoc cref="UpdateBondingCurveAndPrice"/>
    public IObservable<BondingCurveStatus> UpdatePrice(string baseAssetId, string assetId) => Observable.Defer(() => Await(
        BondingCurves[SelectedDuration.Value],
        () => CraftingService.RequestBondingCurvePrice(new() { BaseAssetId = baseAssetId, AssetId = assetId }).Select(reply =>
            TryApply(reply, nameof(ICraftingService.RequestBondingCurvePrice)) ? BondingCurveStatus.Successful : BondingCurveStatus.Failed)));

    /// <summary>
    /// Builds a request for the prices up to the last full hour or day. If some are known, it starts an hour after the last of them.
    /// Its end is equal to its start if there is nothing to request.
    /// </summary>
    public static BondingCurveRequest FormBondingCurveRequest(
        string baseAssetId, string assetId, IReadOnlyList<BondingCurvePoint> cachedPoints, BondingCurveIntervalType intervalType, bool getCurrentPrice)
    {
        var now = World.Current.Clock.UtcNow;
        var today = DateTime.SpecifyKind(now.Date, DateTimeKind.Utc);
        var (start, end) = intervalType switch
        {
            BondingCurveIntervalType.Day1 => (today.AddHours(now.Hour).AddDays(-1), today.AddHours(now.Hour)),
            BondingCurveIntervalType.Days7 => (today.AddDays(-7), today),
            BondingCurveIntervalType.Days30 => (today.AddDays(-30), today),
            _ => throw new ArgumentOutOfRangeException(nameof(intervalType), $"bondingCurveDurationType {intervalType} not supported"),
        };
        if (cachedPoints.Count > 0)
        {
            start = cachedPoints[^1].Timestamp.ToDateTime().AddHours(1);
            if (start > end)
                start = end;
        }

        return new()
        {
            BaseAssetId = baseAssetId,
            AssetId = assetId,
            FromTime = Timestamp.FromDateTime(start),
            ToTime = Timestamp.FromDateTime(end),
            IntervalType = intervalType,
            GetCurrentPrice = getCurrentPrice,
        };
    }

    public void ReleaseInventoryItemViewModel()
    {
        if (RequiredInventoryItem.Value is not { } cell)
            return;

        RequiredInventoryItem.Value = null;
        inventoryItemViewModelPool.Release(cell);
    }

    public void Dispose() => ReleaseInventoryItemViewModel();

    /// <summary>
    /// Waits until no other request for this period is running, then sends one. The next one can follow however it ends.
    /// </summary>
    private IObservable<BondingCurveStatus> Await(BondingCurveData curve, Func<IObservable<BondingCurveStatus>> ask) => curve.Refreshed
        .FirstAsync(_ => curve.Refreshed.Value)
        .SelectMany(_ =>
        {
            curve.Refreshed.Value = false;
            return Observable.Defer(ask)
                .Catch((Exception error) =>
                {
                    World.Current.Log.Warning($"The price of shells can't be loaded: {error.Message}");
                    return Observable.Return(BondingCurveStatus.Failed);
                })
                .Finally(() => curve.Refreshed.Value = true);
        });

    /// <summary>Replaces the known prices, as the backend sends the whole period, not only the missing part.</summary>
    private static void Keep(BondingCurveResponse reply, BondingCurveData curve)
    {
        if (reply.Points.Count == 0)
            return;

        curve.BondingCurvePoints.Clear();
        curve.BondingCurvePoints.AddRange(reply.Points.Where(static point => point.Timestamp is not null));
    }

    private bool TryApply(BondingCurvePriceResponse? price, string source)
    {
        if (price is not { Status: BondingCurveStatus.Successful, NextRefreshTime: { } next })
            return false;

        var now = World.Current.Clock.UtcNow;
        var seconds = (long)(next.ToDateTime() - now).TotalSeconds + 1;
        if (seconds < 1)
            seconds = ShortestSeconds;

        currentFragmentPrice.SetValueAndForceNotify(price.CurrentPrice);
        fragmentPriceChange.Value = price.PriceChangePercentage;
        shellPriceTimeRemainingToRefresh.Value = seconds;
        World.Current.Log.Info($"[{source}] Response.NextRefreshTime: {next.ToDateTime()}, Current time: {now}, Refresh in {seconds}s");
        return true;
    }
}
