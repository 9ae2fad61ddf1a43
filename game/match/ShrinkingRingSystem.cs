namespace Borvane.Game.Match;

/// <summary>The ring that closes over the map and hurts whoever stands outside.</summary>
public sealed class ShrinkingRingSystem : NetworkComponent
{
    public ShrinkingRingData? ShrinkingRingData { get; init; }
}
