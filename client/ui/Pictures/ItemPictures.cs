using Borvane.Game.Core;
using static Borvane.Client.Ui.Pictures.ToyPaint;

namespace Borvane.Client.Ui.Pictures;

/// <summary>
/// The pictures of all items. Each is rendered by the game itself from a small model, about one metre wide. A new item needs a
/// line here, unless the id of an existing line matches the beginning of its own.
/// </summary>
public static class ItemPictures
{
    /// <summary>By the beginning of an item's id. The longest match is used.</summary>
    private static readonly (string Id, Action<MeshBuilder, Color> Build)[] Toys = Sort(
    [
        ("currency_soft", (mesh, _) => CurrencyToys.Bolts(mesh)),
        ("currency_bundle_soft", (mesh, _) => CurrencyToys.Bolts(mesh)),
        ("currency_hard", (mesh, _) => CurrencyToys.Prisms(mesh)),
        ("currency_bundle_hard", (mesh, _) => CurrencyToys.Prisms(mesh)),
        ("currency_account", (mesh, _) => CurrencyToys.Star(mesh, Color.Hex(0x59C6FF))),
        ("currency_season", (mesh, _) => CurrencyToys.Star(mesh, Color.Hex(0x2FC8A8))),
        ("part_fragments", (mesh, _) => CurrencyToys.Fragments(mesh)),
        ("part_shells", (mesh, _) => CurrencyToys.Shell(mesh, Steel)),
        ("part_coolant", MaterialToys.Coolant),
        ("part_blastdust", MaterialToys.Blastdust),
        ("blueprint", MaterialToys.Blueprint),
        ("supply_crate", CrateToys.Crate),
        ("supply_crate_perk", CrateToys.PerkCrate),
        ("supply_crate_hero", CrateToys.HeroCrate),
        ("supply_crate_coolant", (mesh, _) => CrateToys.CoolantCrate(mesh)),
        ("season_pass_ticket", (mesh, _) => SignToys.Ticket(mesh)),
        ("daily_gift", (mesh, _) => CrateToys.Gift(mesh)),
        ("perk", (mesh, _) => SignToys.Medal(mesh)),
        ("hero_abilit", (mesh, _) => SignToys.Medal(mesh)),
        ("support_abilit", (mesh, _) => SignToys.Medal(mesh)),
        ("stats", (mesh, _) => SignToys.Medal(mesh)),
        Grenade("default", GrenadeToys.Pineapple, 0x6E8F46, 0.35f),
        Grenade("name1_uncommon", GrenadeToys.Hammer, 0xC8703A, 0.33f),
        Grenade("name1_rare", GrenadeToys.Hammer, 0xB2433A, 0.33f),
        Grenade("name1_epic", GrenadeToys.Hammer, 0x6B4BB0, 0.33f),
        Grenade("name2_uncommon", GrenadeToys.Dart, 0xE0A93A, 0.34f),
        Grenade("name2_rare", GrenadeToys.Dart, 0x3F8FD8, 0.34f),
        Grenade("name2_epic", GrenadeToys.Dart, 0xE56BA0, 0.34f),
        Grenade("name3_uncommon", GrenadeToys.Flask, 0x4FB7A8, 0.33f),
        Grenade("name3_rare", GrenadeToys.Flask, 0x3A7FE0, 0.33f),
        Grenade("name3_epic", GrenadeToys.Flask, 0x3451C8, 0.33f),
        Grenade("goldendragon", GrenadeToys.Dragon, 0xF0B43A, 0.35f),
        Grenade("rainbow", GrenadeToys.Rainbow, 0xFFF1D6, 0.35f),
        Grenade("skullandbones", GrenadeToys.Skull, 0xFFF1D6, 0.35f),
    ]);

    /// <summary>The same for crates that are open.</summary>
    private static readonly (string Id, Action<MeshBuilder, Color> Build)[] OpenToys = Sort(
    [
        ("supply_crate", CrateToys.OpenCrate),
        ("supply_crate_perk", CrateToys.OpenPerkCrate),
        ("supply_crate_hero", (mesh, color) => mesh.At(new(0, -0.08f, 0), default, () => CrateToys.OpenHeroCrate(mesh, color), 0.86f)),
        ("supply_crate_coolant", (mesh, _) => CrateToys.CoolantCrate(mesh)),
    ]);

    /// <summary>Pictures for screens and sections, and for use in texts, by name.</summary>
    private static readonly Dictionary<string, Action<MeshBuilder>> Signs = new()
    {
        ["inventory"] = SignToys.Backpack,
        ["shop"] = SignToys.Stall,
        ["quests"] = SignToys.Board,
        ["heroes"] = SignToys.Helmet,
        ["perks"] = SignToys.Medal,
        ["season"] = SignToys.Ticket,
        ["trophy"] = SignToys.Trophy,
        ["Fragments"] = CurrencyToys.Fragments,
        ["Fragments_up"] = mesh => CurrencyToys.FragmentsAndArrow(mesh, isUp: true),
        ["Fragments_down"] = mesh => CurrencyToys.FragmentsAndArrow(mesh, isUp: false),
    };

    private static readonly PictureStore<(int Toy, Rarity Rarity)> Items = new(key => Take(mesh => Toys[key.Toy].Build(mesh, ColorOf(key.Rarity))));
    private static readonly PictureStore<(int Toy, Rarity Rarity)> OpenCrates = new(key => Take(mesh =>
        mesh.At(new(0, -0.14f, 0), default, () => OpenToys[key.Toy].Build(mesh, ColorOf(key.Rarity)), 0.84f)));
    private static readonly PictureStore<string> Others = new(name => Take(Signs[name]));

    /// <summary>Finds the picture of an item. Null if it has none.</summary>
    public static ModelPicture? Find(ItemData item)
    {
        if (item is CharacterItemData hero)
            return FighterPictures.FindBust(hero.CharacterId.Id);

        var toy = IndexOf(item, Toys);
        return toy < 0 ? null : Items.Get((toy, item.Rarity));
    }

    /// <summary>Finds the picture of an open crate.</summary>
    public static ModelPicture FindOpened(ItemData crate)
    {
        var toy = IndexOf(crate, OpenToys);
        return OpenCrates.Get((toy < 0 ? OpenToys.Length - 1 : toy, crate.Rarity));
    }

    /// <summary>
    /// A picture that belongs to no item: "inventory", "shop", "quests", "heroes", "perks", "season", "trophy".
    /// </summary>
    public static ModelPicture Sign(string name) => Others.Get(name);

    /// <summary>Finds a picture that a text refers to by name. Null if there is none.</summary>
    public static ScreenPicture? FindNamed(string name) => Signs.ContainsKey(name) ? Sign(name) : null;

    internal static Color ColorOf(Rarity rarity) => Color.Hex(rarity switch
    {
        Rarity.Uncommon => 0x5CBF45,
        Rarity.Rare => 0x3A97F5,
        Rarity.Epic => 0xA35CF5,
        Rarity.Legendary => 0xFFAA1E,
        Rarity.Zarvik => 0xF0473F,
        _ => 0xB9C2D0,
    });

    /// <summary>Returns -1 if there is none.</summary>
    private static int IndexOf(ItemData item, (string Id, Action<MeshBuilder, Color> Build)[] toys)
    {
        const string start = "id_item_";
        var id = item.Id.AsSpan(item.Id.StartsWith(start, StringComparison.Ordinal) ? start.Length : 0);
        for (var i = 0; i < toys.Length; i++)
        {
            if (id.StartsWith(toys[i].Id, StringComparison.Ordinal))
                return i;
        }

        return -1;
    }

    private static (string, Action<MeshBuilder, Color>) Grenade(string id, Action<MeshBuilder, Color> body, uint color, float top) =>
        ($"gadget_grenade_{id}", (mesh, _) => GrenadeToys.WithPin(mesh, body, Color.Hex(color), top));

    private static (string Id, Action<MeshBuilder, Color> Build)[] Sort((string Id, Action<MeshBuilder, Color>)[] toys) =>
        [.. toys.OrderByDescending(toy => toy.Id.Length)];

    private static ModelPicture Take(Action<MeshBuilder> build)
    {
        var mesh = new MeshBuilder();
        build(mesh);
        var toy = new SceneObject("toy");
        toy.Add(new ModelView { Model = new Model("toy", mesh.Build()) });
        return new(toy) { Pitch = 24 };
    }
}
