using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Hud;

/// <summary>The picture of a weapon, and the colours and stars of its rarity.</summary>
internal static class WeaponLook
{
    public static ModelPicture? PictureOf(WeaponAbilityScriptableObject? weapon)
    {
        if (weapon is null)
            return null;

        // The id consists of the weapon's family and its rarity.
        var id = weapon.Id.Id;
        return FighterPictures.FindGun(id[..Math.Max(0, id.LastIndexOf('_'))], weapon.WeaponRarity);
    }

    public static RarityColors ColorsOf(WeaponRarity rarity) => RarityColors.Of(rarity switch
    {
        WeaponRarity.Normal => Rarity.Common,
        WeaponRarity.Powerful => Rarity.Rare,
        _ => Rarity.Legendary,
    });

    /// <summary>The number of stars for a rarity, so that players don't depend on its colour.</summary>
    public static int StarsOf(WeaponRarity rarity) => rarity switch
    {
        WeaponRarity.Normal => 1,
        WeaponRarity.Powerful => 2,
        _ => 3,
    };

    /// <summary>Draws the background of a weapon's picture.</summary>
    public static void DrawBack(ScreenText screen, in Area area, float corner, RarityColors colors)
    {
        screen.Box(area.Middle, area.Size, corner, colors.Edge, Palette.Ink, 3);
        var inner = area.Grow(-5);
        screen.Box(inner.Middle, inner.Size, MathF.Max(0, corner - 5), colors.Light, lowColor: colors.Dark);
    }
}
