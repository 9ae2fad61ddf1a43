using Borvane.Protocol.Crafting;
using Mixed;

namespace Borvane.Client.Services;

/// <summary>Crafts items, and fetches the price of shells. Callers need not put the results into the inventory.</summary>
public interface ICraftingService
{
    IObservable<CraftingResponse> Craft(CraftingRequest craftingRequest);

    /// <summary>Fetches the prices over a period.</summary>
    IObservable<BondingCurveResponse> RequestBondingCurve(BondingCurveRequest request);

    IObservable<BondingCurvePriceResponse> RequestBondingCurvePrice(BondingCurvePriceRequest request);
}

/// <inheritdoc cref="ICraftingService"/>
public sealed class CraftingService(IWebService webService, Profile profile) : ICraftingService
{
    private readonly BackendClient server = new(webService, profile.MetaServer);

    public IObservable<CraftingResponse> Craft(CraftingRequest craftingRequest) => server
        .Change<CraftingResponse>("/api/v1/inventory/craft", craftingRequest)
        .RefuseIf(static reply => reply is { Status: CraftingStatus.CraftSuccess, Results.Count: 0 });

    public IObservable<BondingCurveResponse> RequestBondingCurve(BondingCurveRequest request) =>
        server.Post<BondingCurveResponse>("/api/v1/bondingcurve/token/get-batch-price", request);

    public IObservable<BondingCurvePriceResponse> RequestBondingCurvePrice(BondingCurvePriceRequest request) =>
        server.Post<BondingCurvePriceResponse>("/api/v1/bondingcurve/token/get-price-detail", request);
}
