using Borvane.Game.Abilities;

namespace Borvane.Game.Character;

/// <summary>What a character's tags mean: states, and control taken away.</summary>
public sealed class CharacterTagSetting : DataAsset
{
    [Stored]
    private TagStatePair[] tagStatePairs = [];

    [Stored]
    private GameplayTag[] disableMovementControlTags = [];

    [Stored]
    private GameplayTag[] disableRotationControlTags = [];

    public TagStatePair[] TagStatePairs => tagStatePairs;

    public GameplayTag[] DisableMovementControlTags => disableMovementControlTags;

    public GameplayTag[] DisableRotationControlTags => disableRotationControlTags;
}

public struct TagStatePair
{
    public GameplayTag Tag;
    public CharacterStates CharacterStates;
}
