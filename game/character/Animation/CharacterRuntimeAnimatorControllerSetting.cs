using Borvane.Game.Combat;

namespace Borvane.Mixed.Character;

/// <summary>Types of bodies. Those of one type share their animations.</summary>
public enum HeroType
{
    Commando = 0,
}

/// <summary>The animator controllers by the type of the body and the way to carry a weapon.</summary>
public sealed class CharacterRuntimeAnimatorControllerSetting : DataAsset
{
    private readonly SerializableDictionary<HeroType, SerializableDictionary<WeaponEquipCategory, AnimatorController>> animatorOverrideControllerLookUp = [];

    /// <summary>Returns null if none is set.</summary>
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
