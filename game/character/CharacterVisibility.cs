namespace Borvane.Game.Character;

public enum CharacterVisibilityState
{
    Visible = 0,
    HiddenInCover = 1,

    /// <summary>Given away by being hit.</summary>
    TakeDamage = 2,

    /// <summary>Given away by an attack, a throw or a move.</summary>
    Attack = 3,
}

/// <summary>Whether others can see the character.</summary>
public sealed class CharacterVisibility : NetworkComponent
{
    private readonly SyncValue<CharacterVisibilityState> characterVisibilityState = new();

    public CharacterVisibilityState CharacterVisibilityState => characterVisibilityState.Value;

    public XrayObject? XrayObject { get; init; }

    protected override void Register(NetworkMembers members) => members.Add(characterVisibilityState);
}
