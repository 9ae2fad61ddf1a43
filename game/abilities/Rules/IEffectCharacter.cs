namespace Borvane.Game.Abilities;

/// <summary>What effects need to know of the character that makes or carries them.</summary>
public interface IEffectCharacter
{
    IAttributeSystem Attributes { get; }

    /// <summary>The tick of the input that the character ran last: it dates stored effects.</summary>
    uint LastReplicateTick { get; }

    /// <summary>The connection that owns the character, or -1.</summary>
    int OwnerId { get; }
}
