using Borvane.Game.Combat;
using Borvane.Mixed.Character;
using static Borvane.Animation.Generated.MenuCharacterAnimationClipKeys;

namespace Borvane.Animation;

/// <summary>
/// The animator controllers of characters. They share one state machine, with different clips for each way to carry a weapon.
/// </summary>
public static class CharacterAnimations
{
    public static readonly AnimatorController OneHanded = Make("One-handed", Grip.OneHanded);

    public static readonly AnimatorController TwoHanded = Make("Two-handed", Grip.TwoHanded);

    /// <summary>For heroes in the lobby, which sit or stand.</summary>
    public static readonly AnimatorController Menu = MakeMenu();

    /// <summary>The controllers of characters in a match.</summary>
    public static readonly CharacterRuntimeAnimatorControllerSetting Setting = MakeSetting();

    private static AnimatorController Make(string name, Grip grip) =>
        new AnimatorController("Character", CharacterMachine.Machine).Override(name, new CharacterClips(grip).Find);

    private static CharacterRuntimeAnimatorControllerSetting MakeSetting()
    {
        var setting = new CharacterRuntimeAnimatorControllerSetting();
        setting.Set(HeroType.Commando, WeaponEquipCategory.OneHanded, OneHanded);
        setting.Set(HeroType.Commando, WeaponEquipCategory.TwoHanded, TwoHanded);
        return setting;
    }

    private static AnimatorController MakeMenu()
    {
        var machine = new AnimatorMachine();
        machine.AddTrigger("Trigger Sit");
        machine.AddTrigger("Trigger Stand");
        var layer = machine.AddLayer("Base");
        layer.Add("Menu Empty");
        var sit = layer.Add("Menu Sit", layer.Clip(ANIMATION_CLIP_KEY_MENU_SIT));
        var stand = layer.Add("Menu Stand", layer.Clip(ANIMATION_CLIP_KEY_MENU_STAND));
        layer.ToFromAnywhere(sit, 0.3f).When("Trigger Sit");
        layer.ToFromAnywhere(stand, 0.3f).When("Trigger Stand");
        return new AnimatorController("Menu character", machine).Override("Menu", clip => clip.Name == ANIMATION_CLIP_KEY_MENU_SIT
            ? new(clip.Name, 5, (part, pose) => BodySolver.Solve(Endings.Sit(part), pose), loops: true)
            : new(clip.Name, 5, (part, pose) => BodySolver.Solve(Endings.Stand(part), pose), loops: true));
    }
}
