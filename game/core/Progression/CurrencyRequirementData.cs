using Proto = Borvane.Protocol.Progression;

namespace Borvane.Game.Core;

/// <summary>How much of a currency each level takes.</summary>
public sealed class CurrencyRequirementData : DataAsset, IProtoConvertible<Proto.CurrencyRequirements>
{
    /// <summary>The whole amount at which each level is reached, beginning with level 1 at 0.</summary>
    public List<uint> CurrencyRequirements = [];

    public ItemData CurrencyItemData = null!;

    public Proto.CurrencyRequirements Convert() => new()
    {
        CurrencyId = CurrencyItemData.Id,
        CurrencyRequirements_ = { CurrencyRequirements },
    };
}
