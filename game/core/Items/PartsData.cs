using Borvane.Protocol.Assets;

namespace Borvane.Game.Core;

/// <summary>Something to craft or to pay with.</summary>
public sealed class PartsData : ItemData
{
    /// <summary>Percent that one unit adds to a recipe's success rate.</summary>
    public float CraftingFailureReduction { get; init; }

    public PartType PartsCategory { get; init; }
}
