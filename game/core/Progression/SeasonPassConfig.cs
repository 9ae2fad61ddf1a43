using Borvane.Protocol.Progression;

namespace Borvane.Game.Core;

/// <summary>What the premium track and a missed level cost.</summary>
public sealed class SeasonPassConfig : DataAsset, IProtoConvertible<SeasonPassPricesConfig>
{
    [Stored]
    private uint premiumPrice;

    [Stored]
    private ItemId premiumPriceCurrencyId = null!;

    [Stored]
    private uint catchUpPrice;

    [Stored]
    private ItemId catchUpPriceCurrencyId = null!;

    public uint PremiumPrice => premiumPrice;

    public ItemId PremiumPriceCurrencyId => premiumPriceCurrencyId;

    public uint CatchUpPrice => catchUpPrice;

    public ItemId CatchUpPriceCurrencyId => catchUpPriceCurrencyId;

    public SeasonPassPricesConfig Convert() => new()
    {
        PremiumPrice = premiumPrice,
        PremiumPriceCurrencyId = premiumPriceCurrencyId.Id,
        CatchUpPrice = catchUpPrice,
        CatchUpPriceCurrencyId = catchUpPriceCurrencyId.Id,
    };
}
