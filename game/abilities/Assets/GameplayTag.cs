namespace Borvane.Game.Abilities;

/// <summary>A tag that effects grant and abilities check: stunned, reloading, on cooldown.</summary>
public sealed class GameplayTag : DataAsset;

/// <summary>Tags that a character must have and must not have.</summary>
public struct GameplayTagRequirements
{
    public GameplayTag[]? MustIncludeTags;
    public GameplayTag[]? MustExcludeTags;
}
