using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Hud;

/// <summary>A weapon's picture, and the colours that say how good it is.</summary>
internal static class WeaponLook
{
    public static ModelPicture? PictureOf(WeaponAbilityScriptableObject? weapon)
    {
        if (weapon is null)
            return null;

        // Its id is that of its family, and how good it is.
        var id = weapon.Id.Id;
        return FighterPictures.FindGun(id[..Math.Max(0, id.LastIndexOf('_'))], weapon.WeaponRarity);
    }

    public static RarityColors ColorsOf(WeaponRarity rarity) => RarityColors.Of(rarity switch
    {
        WeaponRarity.Normal => Rarity.Common,
        WeaponRarity.Powerful => Rarity.Rare,
        _ => Rarity.Legendary,
    });

    /// <summary>As many as one may say of it: colour never speaks alone.</summary>
    public static int StarsOf(WeaponRarity rarity) => rarity switch
    {
        WeaponRarity.Normal => 1,
        WeaponRarity.Powerful => 2,
        _ => 3,
    };

    /// <summary>What lies behind a weapon's picture.</summary>
    public static void DrawBack(ScreenText screen, in Area area, float corner, RarityColors colors)
    {
        screen.Box(area.Middle, area.Size, corner, colors.Edge, Palette.Ink, 3);
        var inner = area.Grow(-5);
        screen.Box(inner.Middle, inner.Size, MathF.Max(0, corner - 5), colors.Light, lowColor: colors.Dark);
    }
}
