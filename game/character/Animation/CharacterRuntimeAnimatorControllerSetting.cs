using Borvane.Game.Combat;

namespace Borvane.Mixed.Character;

/// <summary>Bodies that move alike.</summary>
public enum HeroType
{
    Commando = 0,
}

/// <summary>Which clips a character plays, by its body and by how it carries its weapon.</summary>
public sealed class CharacterRuntimeAnimatorControllerSetting : DataAsset
{
    private readonly SerializableDictionary<HeroType, SerializableDictionary<WeaponEquipCategory, AnimatorController>> animatorOverrideControllerLookUp = [];

    /// <summary>None where nothing is set.</summary>
    public AnimatorController? GetRuntimeAnimatorController(HeroType heroType, WeaponEquipCategory weaponEquipCategory) =>
        animatorOverrideControllerLookUp.TryGetValue(heroType, out var controllers) && controllers.TryGetValue(weaponEquipCategory, out var controller)
            ? controller
            : null;

    public void Set(HeroType heroType, WeaponEquipCategory weaponEquipCategory, AnimatorController controller)
    {
        if (!animatorOverrideControllerLookUp.TryGetValue(heroType, out var controllers))
            animatorOverrideControllerLookUp.Add(heroType, controllers = []);

        controllers[weaponEquipCategory] = controller;
    }
}
