using Borvane.Animation;
using Borvane.Animation.Generated;
using Borvane.Client.Match.Characters;
using Borvane.Game.Combat;

namespace Borvane.Client.Ui.Pictures;

/// <summary>Pictures of heroes and weapons for the screens.</summary>
public static class FighterPictures
{
    /// <summary>A portrait's width divided by its height.</summary>
    public const float PortraitProportion = 0.926f;

    private const float GunSize = 1.45f;

    private static readonly PictureStore<string> Busts = new(id => Stand(id, 0.98f, 1.5f, 1.1f, 256));
    private static readonly PictureStore<string> Portraits = new(id => Stand(id, 1.04f, 1.53f, PortraitProportion, 320));
    private static readonly PictureStore<string> Figures = new(id => Stand(id, 2.2f, 1.0f, 0.6f, 640));
    private static readonly PictureStore<string> Beaten = new(id => Stand(id, 2.2f, 1.0f, 0.6f, 640, isBeaten: true));
    private static readonly PictureStore<(string Family, WeaponRarity Rarity)> Guns = new(Hold);

    /// <summary>Head and shoulders.</summary>
    public static ModelPicture? FindBust(string characterId) => HeroModels.Find(characterId) is null ? null : Busts.Get(characterId);

    /// <summary>
    /// Head and shoulders for a frame that the hero should fill from edge to edge, even if that cuts off the hat.
    /// </summary>
    public static ModelPicture? FindPortrait(string characterId) => HeroModels.Find(characterId) is null ? null : Portraits.Get(characterId);

    /// <summary>The whole hero, for large pictures.</summary>
    public static ModelPicture? FindFigure(string characterId) => HeroModels.Find(characterId) is null ? null : Figures.Get(characterId);

    /// <summary>The whole hero with a hanging head, for a defeat.</summary>
    public static ModelPicture? FindBeaten(string characterId) => HeroModels.Find(characterId) is null ? null : Beaten.Get(characterId);

    /// <summary>A weapon. The picture is twice as wide as it is high.</summary>
    public static ModelPicture? FindGun(string family, WeaponRarity rarity) =>
        Match.Weapons.Guns.Find(family, rarity) is null ? null : Guns.Get((family, rarity));

    private static ModelPicture Stand(string id, float height, float middle, float proportion, int pixels, bool isBeaten = false)
    {
        var hero = new SceneObject(id) { LocalRotation = Rotations.FromEuler(new(0, 180 + 14, 0)) };
        var view = hero.Add(new ModelView { Model = HeroModels.FindCloseUp(id)! });
        var animator = new Animator { Controller = isBeaten ? CharacterAnimations.OneHanded : CharacterAnimations.Menu, View = view };
        animator.SetTrigger(isBeaten
            ? CharacterAnimatorParameterHash.ANIMATOR_TRIGGER_PARAM_TRIGGER_DEFEAT
            : MenuCharacterAnimatorParameterHash.ANIMATOR_TRIGGER_PARAM_TRIGGER_STAND);
        for (var step = 0; step < 12; step++)
            animator.Advance(0.1f);

        return new(hero) { Height = height, Middle = new(0, middle, 0), Pitch = 3, Proportion = proportion, Pixels = pixels };
    }

    private static ModelPicture Hold((string Family, WeaponRarity Rarity) weapon)
    {
        var model = Match.Weapons.Guns.Find(weapon.Family, weapon.Rarity)!;
        var gun = new SceneObject(weapon.Family) { LocalRotation = Rotations.FromEuler(new(0, 62, 0)), LocalScale = new(GunSize) };
        gun.Add(new ModelView { Model = model });

        // Short weapons look shorter than long ones, but not tiny.
        var height = MathF.Max(0.62f, model.Meshes[0].Radius * GunSize);
        return new(gun) { Height = height, Middle = gun.ToWorld(model.Meshes[0].Center), Pitch = 12, Proportion = 2 };
    }
}
