using Borvane.Game.Combat;

namespace Borvane.Client.Match.Weapons;

/// <summary>
/// The models of weapons. The grip is at the origin, and the barrel points forward. A family keeps its shape, and the colour of
/// its painted parts shows the rarity.
/// </summary>
public static class Guns
{
    public const string Muzzle = "Muzzle";

    private static readonly Dictionary<string, Action<GunBuilder>> Families = new()
    {
        ["pistol_revolver"] = gun =>
        {
            gun.Grip(0.10f);
            gun.Steel(new(0, 0.075f, 0.075f), new(0.040f, 0.055f, 0.15f));
            gun.Drum(new(0, 0.075f, 0.065f), 0.042f, 0.09f);
            gun.Barrel(0.085f, 0.13f, 0.34f, 0.020f);
            gun.Paint(new(0, 0.045f, 0.20f), new(0.030f, 0.030f, 0.16f));
        },
        ["pistol_semiautohandgun"] = gun =>
        {
            gun.Grip(0.11f);
            gun.Steel(new(0, 0.085f, 0.10f), new(0.050f, 0.055f, 0.32f));
            gun.Paint(new(0, 0.050f, 0.10f), new(0.046f, 0.032f, 0.26f));
            gun.Barrel(0.088f, 0.24f, 0.28f, 0.014f);
        },
        ["shotgun_sawedoff"] = gun =>
        {
            gun.Grip(0.10f);
            gun.Paint(new(0, 0.015f, -0.05f), new(0.050f, 0.070f, 0.14f));
            gun.Steel(new(0, 0.065f, 0.06f), new(0.075f, 0.070f, 0.15f));
            gun.Barrel(0.075f, 0.10f, 0.46f, 0.026f, 0.027f);
            gun.Barrel(0.075f, 0.10f, 0.46f, 0.026f, -0.027f);
            gun.Paint(new(0, 0.040f, 0.25f), new(0.080f, 0.040f, 0.17f));
        },
        ["shotgun_semiauto"] = gun =>
        {
            gun.Grip(0.10f);
            gun.Stock(0.24f);
            gun.Steel(new(0, 0.070f, 0.10f), new(0.060f, 0.085f, 0.30f));
            gun.Barrel(0.090f, 0.24f, 0.68f, 0.024f);
            gun.Barrel(0.045f, 0.24f, 0.60f, 0.020f);
            gun.Paint(new(0, 0.045f, 0.37f), new(0.070f, 0.060f, 0.19f));
        },
        ["assaultrifle_fullauto"] = gun =>
        {
            gun.Grip(0.10f);
            gun.Stock(0.22f);
            gun.Steel(new(0, 0.075f, 0.11f), new(0.055f, 0.090f, 0.34f));
            gun.Magazine(0.14f, 0.17f, 16);
            gun.Paint(new(0, 0.070f, 0.36f), new(0.065f, 0.070f, 0.20f));
            gun.Barrel(0.080f, 0.44f, 0.64f, 0.016f);
            gun.Steel(new(0, 0.135f, 0.12f), new(0.030f, 0.035f, 0.18f));
        },
        ["assaultrifle_semiauto"] = gun =>
        {
            gun.Grip(0.10f);
            gun.Paint(new(0, 0.030f, -0.15f), new(0.050f, 0.090f, 0.24f));
            gun.Steel(new(0, 0.075f, 0.12f), new(0.050f, 0.070f, 0.32f));
            gun.Magazine(0.13f, 0.10f, 0);
            gun.Paint(new(0, 0.055f, 0.38f), new(0.056f, 0.050f, 0.26f));
            gun.Barrel(0.085f, 0.46f, 0.74f, 0.016f);
            gun.Scope(0.12f, 0.17f, 0.022f);
        },
        ["machinegun_light"] = gun =>
        {
            gun.Grip(0.10f);
            gun.Stock(0.22f);
            gun.Steel(new(0, 0.080f, 0.13f), new(0.085f, 0.110f, 0.36f));
            gun.Drum(new(0, -0.015f, 0.16f), 0.085f, 0.11f);
            gun.Paint(new(0, 0.080f, 0.38f), new(0.080f, 0.080f, 0.18f));
            gun.Barrel(0.085f, 0.44f, 0.74f, 0.026f);
            gun.Steel(new(0, 0.165f, 0.16f), new(0.025f, 0.030f, 0.20f));
        },
        ["machinegun_sub"] = gun =>
        {
            gun.Grip(0.10f);
            gun.Steel(new(0, 0.070f, 0.09f), new(0.060f, 0.085f, 0.32f));
            gun.Magazine(0.13f, 0.20f, 0);
            gun.Paint(new(0, 0.115f, 0.08f), new(0.045f, 0.030f, 0.24f));
            gun.Barrel(0.075f, 0.24f, 0.36f, 0.022f);
            gun.Steel(new(0, 0.060f, -0.13f), new(0.030f, 0.030f, 0.14f));
        },
        ["sniperrifle_awp"] = gun =>
        {
            gun.Grip(0.10f);
            gun.Paint(new(0, 0.035f, -0.17f), new(0.055f, 0.120f, 0.26f));
            gun.Paint(new(0, 0.055f, 0.16f), new(0.060f, 0.070f, 0.46f));
            gun.Steel(new(0, 0.095f, 0.14f), new(0.040f, 0.040f, 0.36f));
            gun.Magazine(0.13f, 0.08f, 0);
            gun.Barrel(0.095f, 0.32f, 0.98f, 0.017f);
            gun.Steel(new(0, 0.095f, 1.00f), new(0.050f, 0.040f, 0.08f));
            gun.Scope(0.12f, 0.28f, 0.032f);
        },
        ["sniperrifle_marker"] = gun =>
        {
            gun.Grip(0.10f);
            gun.Stock(0.24f);
            gun.Steel(new(0, 0.070f, 0.12f), new(0.055f, 0.080f, 0.36f));
            gun.Magazine(0.15f, 0.12f, 8);
            gun.Paint(new(0, 0.070f, 0.40f), new(0.060f, 0.060f, 0.24f));
            gun.Barrel(0.080f, 0.48f, 0.86f, 0.015f);
            gun.Scope(0.12f, 0.22f, 0.027f);
        },
    };

    private static readonly Dictionary<(string Family, WeaponRarity Rarity), Lazy<Model>> Models =
        (from family in Families from rarity in Enum.GetValues<WeaponRarity>() select (family, rarity)).ToDictionary(
            gun => (gun.family.Key, gun.rarity),
            gun => new Lazy<Model>(() =>
            {
                var builder = new GunBuilder(PaintOf(gun.rarity), gun.rarity == WeaponRarity.Zarvik);
                gun.family.Value(builder);
                return builder.Finish($"{gun.family.Key}_{gun.rarity}");
            }));

    public static IEnumerable<string> FamilyNames => Families.Keys;

    /// <summary>Null for a family without a model.</summary>
    public static Model? Find(string family, WeaponRarity rarity) => Models.GetValueOrDefault((family, rarity))?.Value;

    private static Color PaintOf(WeaponRarity rarity) => rarity switch
    {
        WeaponRarity.Powerful => Color.Hex(0x2F7BE0),
        WeaponRarity.Zarvik => Color.Hex(0xF2A91E),
        _ => Color.Hex(0x8A5A33),
    };
}
