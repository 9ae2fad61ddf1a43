using Borvane.Protocol.Assets;

namespace Borvane.Game.Core;

/// <summary>A crafting part or a currency.</summary>
public sealed class PartsData : ItemData
{
    /// <summary>Percent that one unit adds to a recipe's success rate.</summary>
    public float CraftingFailureReduction { get; init; }

    public PartType PartsCategory { get; init; }
}
