using Borvane.Game.Abilities;

namespace Borvane.Game.Items;

/// <summary>Drops pick-ups when a character dies.</summary>
public sealed class CollectibleDropAbility : AbstractAbilityScriptableObject
{
    /// <summary>Metres around the character.</summary>
    [Stored]
    private float radius;

    [Stored]
    private List<DropTable> dropTables = [];

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new CollectibleDropSpec(this, owner, radius, dropTables);
}
