namespace Borvane.Game.Character;

public enum KillerType
{
    Unknown = 0,
    Player = 1,
    ShrinkingRing = 2,
}

/// <summary>Who eliminated a character; the ring has no name and no hero.</summary>
public sealed record KillerEntityData(string? PlayerName, string? CharacterItemId, KillerType KillerType);
