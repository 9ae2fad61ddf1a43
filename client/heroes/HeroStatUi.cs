using Borvane.Client.Ui.Look;
using Borvane.Game.Abilities;

namespace Borvane.Client.Heroes;

/// <summary>How good a hero is at one thing.</summary>
public sealed class HeroStatUi : Component
{
    /// <summary>What it speaks of.</summary>
    public required AttributeScriptableObject Attribute { get; init; }

    public required Pips ActiveStatBlocks { get; init; }

    /// <param name="attributePoints">All that was rolled for him.</param>
    /// <param name="minPoints">With which he has one block.</param>
    public void Initialize(IReadOnlyList<AttributeValue>? attributePoints, int minPoints)
    {
        var value = attributePoints?.FirstOrDefault(each => each.Attribute == Attribute).BaseValue ?? 0;
        ActiveStatBlocks.Points = Math.Max(0, (int)value - minPoints) + 1;
    }
}
