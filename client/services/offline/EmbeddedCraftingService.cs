using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Crafting;
using Google.Protobuf.WellKnownTypes;

namespace Borvane.Client.Services.Offline;

/// <summary>Crafts without a backend. It only fails if materials are missing. The prices of shells are random.</summary>
public sealed class EmbeddedCraftingService : ICraftingService
{
    private const float MIN_FRAGMENT_PRICE = 5;
    private const float MAX_FRAGMENT_PRICE = 15;
    private const double NETWORK_DELAY = 3;

    private float previousPrice;

    private static IInventoryService Inventory => ServiceLocator.Resolve<IInventoryService>();

    private static IItemRepository Catalogue => ServiceLocator.Resolve<IItemRepository>();

    public IObservable<CraftingResponse> Craft(CraftingRequest craftingRequest) => Observable.Defer(() =>
    {
        if (FindBlueprint(craftingRequest.Recipe) is not { } blueprint)
            return Refuse($"Unable to find blueprint {craftingRequest.Recipe} in inventory");

        if (FindFault(craftingRequest, blueprint) is { } fault)
            return Refuse(fault);

        var results = new List<Asset>();
        for (var craft = 0; craft < craftingRequest.CraftQuantity; craft++)
            Roll(blueprint, results);

        return Inventory.RemoveItems(craftingRequest.CraftingMaterials.ToInventoryItems(Catalogue))
            .SelectMany(_ => Inventory.AddItems(results.ToInventoryItems(Catalogue)))
            .Select(_ => new CraftingResponse { RollResult = 1, Results = { results } });
    });

    public IObservable<BondingCurveResponse> RequestBondingCurve(BondingCurveRequest request) => World.Current.After(NETWORK_DELAY).Select(_ =>
    {
        var (step, length) = request.IntervalType switch
        {
            BondingCurveIntervalType.Day1 => (TimeSpan.FromHours(1), TimeSpan.FromDays(1)),
            BondingCurveIntervalType.Days7 => (TimeSpan.FromHours(12), TimeSpan.FromDays(7)),
            BondingCurveIntervalType.Days30 => (TimeSpan.FromDays(1), TimeSpan.FromDays(30)),
            _ => throw new ArgumentOutOfRangeException(nameof(request), request.IntervalType, "There are no prices for this interval."),
        };
        var now = World.Current.Clock.UtcNow;
        var end = request.IntervalType == BondingCurveIntervalType.Day1 ? now.Date.AddHours(now.Hour) : now.Date;
        var reply = new BondingCurveResponse { Price = request.GetCurrentPrice ? Quote() : null };
        for (var time = end - length; time <= end; time += step)
            reply.Points.Add(new BondingCurvePoint { Timestamp = ToTimestamp(time), AveragePrice = DrawPrice() });

        return reply;
    });

    public IObservable<BondingCurvePriceResponse> RequestBondingCurvePrice(BondingCurvePriceRequest request) =>
        World.Current.After(NETWORK_DELAY).Select(_ => Quote());

    private static float DrawPrice() => World.Current.Random.Range(MIN_FRAGMENT_PRICE, MAX_FRAGMENT_PRICE);

    private static Timestamp ToTimestamp(DateTime time) => Timestamp.FromDateTime(DateTime.SpecifyKind(time, DateTimeKind.Utc));

    private static IObservable<CraftingResponse> Refuse(string reason)
    {
        World.Current.Log.Error(reason);
        return Observable.Return(new CraftingResponse { Status = CraftingStatus.InsufficientMaterials });
    }

    /// <summary>Finds a blueprint that the player owns, or one that every player may use.</summary>
    private static BlueprintData? FindBlueprint(AssetId recipe)
    {
        if (FindOwned(recipe, 1)?.ItemData is BlueprintData owned)
            return owned;

        return Catalogue.Values.LastOrDefault(item =>
            item.TokenId == recipe.TokenId && item.ItemCollection is { CollectionType: CollectionType.OffChainBlueprint, IsOnChain: false }) as BlueprintData;
    }

    /// <summary>Returns what is missing, or null if nothing is.</summary>
    private static string? FindFault(CraftingRequest request, BlueprintData blueprint)
    {
        var materials = request.CraftingMaterials;
        for (var i = 0; i < blueprint.Requirements.Count; i++)
        {
            var required = blueprint.Requirements[i];
            if (i >= materials.Count)
                return $"Missing material {required.ItemData.Id} in crafting request";

            if (FindOwned(materials[i].AssetId, materials[i].Quantity) is not { } owned || owned.ItemData != required.ItemData)
                return $"Insufficient material(s) {materials[i].AssetId} in inventory";

            // The price of shells is that of the market, not that of the recipe.
            if (blueprint.Id != Catalogue.ShellBlueprintId.Id && owned.Quantity < (long)request.CraftQuantity * required.Quantity)
                return $"Insufficient material(s) {materials[i].AssetId} in inventory. Quantity: {owned.Quantity}, Required Quantity: {required.Quantity}";
        }

        var extra = materials.Skip(blueprint.Requirements.Count).FirstOrDefault(each => FindOwned(each.AssetId, each.Quantity) is null);
        return extra is null ? null : $"Insufficient material(s) {extra.AssetId} in inventory";
    }

    private static InventoryItem? FindOwned(AssetId id, ulong quantity) => Inventory.Inventory.Value.FirstOrDefault(item =>
        string.Equals(item.InventoryItemId!.CollectionAddress, id.CollectionAddress, StringComparison.OrdinalIgnoreCase)
        && item.InventoryItemId.TokenId == id.TokenId
        && item.ItemData!.ItemCollection.IsOnChain == id.IsOnChain
        && (ulong)item.Quantity >= quantity);

    private static void Roll(BlueprintData blueprint, List<Asset> results)
    {
        foreach (var result in blueprint.Results)
        {
            if (result.ItemData is not RangeDropTable table)
            {
                DropTableUtility.AddItemToResults(results, result.ItemData, result.Quantity);
                continue;
            }

            for (var draw = 0; draw < result.Quantity; draw++)
                DropTableUtility.GetAssetsFromDropTable(results, table);
        }
    }

    private BondingCurvePriceResponse Quote()
    {
        var price = MathF.Truncate(DrawPrice());
        var change = previousPrice > 0 ? (price - previousPrice) / previousPrice * 100 : 0;
        previousPrice = price;
        return new BondingCurvePriceResponse
        {
            NextRefreshTime = ToTimestamp(World.Current.Clock.UtcNow.AddSeconds(World.Current.Random.Range(8, 15))),
            CurrentPrice = (uint)price,
            PriceChangePercentage = change,
        };
    }
}
