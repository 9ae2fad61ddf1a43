using System.Reactive.Linq;
using Borvane.Client.Services;
using Borvane.Engine;
using Borvane.Protocol.Crafting;
using Google.Protobuf.WellKnownTypes;

namespace Borvane.Tests.Gallery;

/// <summary>A scripted market for shells. It answers after a short delay, like a real backend.</summary>
public sealed class StandInMarket : ICraftingService
{
    private static readonly double[] Prices =
        [10.7, 10.8, 11.5, 12.4, 13, 13.1, 13.2, 13.1, 12.4, 12.1, 12.6, 12.8, 12.6, 12.4, 12.8, 12.9, 13.3, 13.9, 13.1, 13, 12.2, 11.7, 11, 11.7, 11.9];

    /// <summary>Seconds until each response.</summary>
    public double Delay { get; set; } = 0.05;

    /// <summary>The price of a shell in fragments, its change in percent, and the seconds until it expires.</summary>
    public (uint Fragments, float Change, double Seconds) Price { get; set; } = (12, 9.09f, 42);

    /// <summary>Changes the response with the price, or throws.</summary>
    public Action<BondingCurvePriceResponse> Spoil { get; set; } = static _ => { };

    public Func<CraftingResponse> Craft { get; set; } = static () => new();

    public List<CraftingRequest> Crafted { get; } = [];

    public List<BondingCurveRequest> Asked { get; } = [];

    IObservable<CraftingResponse> ICraftingService.Craft(CraftingRequest craftingRequest) => Answer(() =>
    {
        Crafted.Add(craftingRequest);
        return Craft();
    });

    public IObservable<BondingCurveResponse> RequestBondingCurve(BondingCurveRequest request) => Answer(() =>
    {
        Asked.Add(request);
        var reply = new BondingCurveResponse { Price = request.GetCurrentPrice ? Quote() : null };
        var start = request.FromTime.ToDateTime();
        var length = request.ToTime.ToDateTime() - start;
        for (var i = 0; i < Prices.Length; i++)
            reply.Points.Add(new BondingCurvePoint { Timestamp = Timestamp.FromDateTime(start + length * i / (Prices.Length - 1)), AveragePrice = Prices[i] });

        return reply;
    });

    public IObservable<BondingCurvePriceResponse> RequestBondingCurvePrice(BondingCurvePriceRequest request) => Answer(Quote);

    private IObservable<T> Answer<T>(Func<T> reply) => World.Current.After(Delay).Select(_ => reply());

    private BondingCurvePriceResponse Quote()
    {
        var next = DateTime.SpecifyKind(World.Current.Clock.UtcNow.AddSeconds(Price.Seconds), DateTimeKind.Utc);
        var price = new BondingCurvePriceResponse
        {
            CurrentPrice = Price.Fragments,
            PriceChangePercentage = Price.Change,
            NextRefreshTime = Timestamp.FromDateTime(next),
        };
        Spoil(price);
        return price;
    }
}
