namespace Borvane.Game.Abilities;

/// <summary>The server's spec of a slot and the client's, which are two objects on a client that predicts.</summary>
public struct SyncAbilitySpec(AbilitySpec? abilitySpec)
{
    public AbilitySpec? serverAbilitySpec = abilitySpec;
    public AbilitySpec? clientAbilitySpec = abilitySpec;

    public void SetValue(AbilitySpec? value)
    {
        serverAbilitySpec = value;
        clientAbilitySpec = value;
    }

    public readonly AbilitySpec? GetValue(bool asServer) => asServer ? serverAbilitySpec : clientAbilitySpec;
}
