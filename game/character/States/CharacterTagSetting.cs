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

    /// <summary>The states that a tag stands for; the first pair that names it counts.</summary>
    public CharacterStates GetTagStates(GameplayTag tag)
    {
        foreach (var pair in tagStatePairs)
        {
            if (pair.Tag == tag)
                return pair.CharacterStates;
        }

        return CharacterStates.None;
    }

    public bool IsDisableMovementControlTag(GameplayTag tag) => Array.IndexOf(disableMovementControlTags, tag) >= 0;

    public bool IsDisableRotationControlTag(GameplayTag tag) => Array.IndexOf(disableRotationControlTags, tag) >= 0;
}

public struct TagStatePair
{
    public GameplayTag Tag;
    public CharacterStates CharacterStates;
}
