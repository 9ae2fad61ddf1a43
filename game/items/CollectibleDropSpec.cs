using Borvane.Game.Abilities;
using WQZ.Utility.DropTable;

namespace Borvane.Game.Items;

/// <summary>What one character leaves behind. It lives on the server only.</summary>
public sealed class CollectibleDropSpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float radius, List<DropTable> dropTables)
    : AbilitySpec(ability, owner)
{
    public override bool SupportsClientPrediction => false;

    public float Radius => radius;

    public List<DropTable> DropTables => dropTables;
}
