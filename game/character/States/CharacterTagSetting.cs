using Borvane.Game.Abilities;

namespace Borvane.Game.Character;

/// <summary>Maps a character's tags to its states and to the controls that they disable.</summary>
public sealed class CharacterTagSetting : DataAsset
{
    [Stored]
    private TagStatePair[] tagStatePairs = [];

    [Stored]
    private GameplayTag[] disableMovementControlTags = [];

    [Stored]
    private GameplayTag[] disableRotationControlTags = [];

    /// <summary>Returns the states of a tag. Only the first pair with the tag is used.</summary>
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
