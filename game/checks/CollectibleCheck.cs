using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Items;

namespace Borvane.Game.Checks;

/// <summary>
/// Checks that every weapon has a pick-up, except the starting weapons, and that bots can find out what a pick-up does.
/// </summary>
public sealed class CollectibleCheck : IContentCheck
{
    private const string Empty = "data_collectible_empty";

    public void Check(AssetStore assets, ContentReport report)
    {
        var kinds = assets.All<CollectibleData>();
        // Starting weapons may vanish when they are dropped, as every character has one.
        var begunWith = assets.All<CharacterSettings>().Select(settings => settings.StartingWeapon).ToHashSet();
        foreach (var weapon in assets.All<WeaponAbilityScriptableObject>().Where(weapon => weapon.Cost is not null && !begunWith.Contains(weapon)))
        {
            if (kinds.Count(kind => kind.Ability == weapon) != 1)
                report.Error(weapon, "", "needs exactly one CollectibleData, or it vanishes when dropped");
        }

        foreach (var kind in kinds)
        {
            if (!kind.AssetName.StartsWith("data_collectible_", StringComparison.Ordinal))
                report.Error(kind, "", "needs an id that begins with data_collectible_, by which statistics recognize pick-ups");

            if (kind.NetworkTemplate is null && kind.AssetName != Empty)
                report.Error(kind, "NetworkTemplate", "is missing: name the template that is shown on the ground");

            if (kind is { GameplayEffect.GameplayEffect.Modifiers: [] })
                report.Error(kind, "GameplayEffect", "needs Modifiers: bots read there what the pick-up does");
        }
    }
}
