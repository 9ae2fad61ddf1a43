using Borvane.Protocol.Progression;

namespace Borvane.Game.Core;

/// <summary>What the premium track and a missed level cost.</summary>
public sealed class SeasonPassConfig : DataAsset, IProtoConvertible<SeasonPassPricesConfig>
{
    [Stored]
    public uint PremiumPrice { get; private set; }

    [Stored]
    public ItemId PremiumPriceCurrencyId { get; private set; } = null!;

    [Stored]
    public uint CatchUpPrice { get; private set; }

    [Stored]
    public ItemId CatchUpPriceCurrencyId { get; private set; } = null!;

    public SeasonPassPricesConfig Convert() => new()
    {
        PremiumPrice = PremiumPrice,
        PremiumPriceCurrencyId = PremiumPriceCurrencyId.Id,
        CatchUpPrice = CatchUpPrice,
        CatchUpPriceCurrencyId = CatchUpPriceCurrencyId.Id,
    };
}
