using Borvane.Client.Ui.Look;
using Borvane.Game.Abilities;

namespace Borvane.Client.Heroes;

/// <summary>Shows how good a hero is in one attribute.</summary>
public sealed class HeroStatUi : Component
{
    public required AttributeScriptableObject Attribute { get; init; }

    public required Pips ActiveStatBlocks { get; init; }

    /// <param name="attributePoints">All attributes of the hero.</param>
    /// <param name="minPoints">The points that are shown as one block.</param>
    public void Initialize(IReadOnlyList<AttributeValue>? attributePoints, int minPoints)
    {
        var value = attributePoints?.FirstOrDefault(each => each.Attribute == Attribute).BaseValue ?? 0;
        ActiveStatBlocks.Points = Math.Max(0, (int)value - minPoints) + 1;
    }
}
