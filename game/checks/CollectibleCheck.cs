using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Items;

namespace Borvane.Game.Checks;

/// <summary>Every weapon but the first can be dropped and picked up again, and bots see what a kit is good for.</summary>
public sealed class CollectibleCheck : IContentCheck
{
    private const string Empty = "data_collectible_empty";

    public void Check(AssetStore assets, ContentReport report)
    {
        var kinds = assets.All<CollectibleData>();
        // What everybody begins with is worth nothing to anybody else.
        var begunWith = assets.All<CharacterSettings>().Select(settings => settings.StartingWeapon).ToHashSet();
        foreach (var weapon in assets.All<WeaponAbilityScriptableObject>().Where(weapon => weapon.Cost is not null && !begunWith.Contains(weapon)))
        {
            if (kinds.Count(kind => kind.Ability == weapon) != 1)
                report.Error(weapon, "", "needs one CollectibleData that holds it, or it vanishes when dropped");
        }

        foreach (var kind in kinds)
        {
            if (!kind.AssetName.StartsWith("data_collectible_", StringComparison.Ordinal))
                report.Error(kind, "", "must begin with data_collectible_, by which statistics know pick-ups");

            if (kind.NetworkTemplate is null && kind.AssetName != Empty)
                report.Error(kind, "NetworkTemplate", "names nothing that could lie there: take the template of its look");

            if (kind is { GameplayEffect.GameplayEffect.Modifiers: [] })
                report.Error(kind, "GameplayEffect", "must change an attribute by its Modifiers: bots look there");
        }
    }
}
