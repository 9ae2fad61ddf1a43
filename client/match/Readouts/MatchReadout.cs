using System.Globalization;
using Borvane.Client.Match.Characters;
using Borvane.Client.Match.Texts;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Readouts;

/// <summary>How the player is, in one corner; in the other what he can do, and with which keys.</summary>
public sealed class MatchReadout : Component
{
    private const float Margin = 24;
    private const float Gap = 8;

    /// <summary>From here down a hit or two may be the last.</summary>
    private const float Low = 0.3f;

    private static readonly Vector2 BarSize = new(216, 20);
    private static readonly Color Back = new(16, 20, 36, 190);
    private static readonly Color Health = Color.Hex(0x4FBF55);
    private static readonly Color LowHealth = Color.Hex(0xD8432F);
    private static readonly Color Armour = Color.Hex(0x3E9AD6);

    private readonly Dictionary<(float, float), string> pairs = [];
    private readonly Dictionary<string, string[]> names = [];
    private readonly Dictionary<int, string> seconds = [];
    private readonly Vanishing lostHealth = new();
    private readonly Vanishing lostArmour = new();
    private PlayerManager players = null!;
    private IWeaponUiRepository weapons = null!;
    private IAbilityUiRepository abilities = null!;
    private IItemRepository items = null!;
    private ControlNames keys = null!;

    protected override void Started()
    {
        players = ServiceLocator.Resolve<PlayerManager>();
        items = ServiceLocator.Resolve<IItemRepository>();
        weapons = World.Assets.Get<WeaponUiRepository>("weapon_texts");
        abilities = World.Assets.Get<AbilityUiRepository>("ability_texts");
        keys = new ControlNames(World);
    }

    protected override void Update()
    {
        // Until the server has sent what a hero has, he would seem to have nothing.
        if (players.PlayerEntity.Value is not { MaxHealth.Value: > 0 } player)
            return;

        ShowBar(0, "ui_hero_stat_max_health", player.Health.Value, player.MaxHealth.Value, player.HealthPercentage > Low ? Health : LowHealth, lostHealth);
        ShowBar(1, "ui_hero_stat_max_armour", player.Armour.Value, player.MaxArmour.Value, Armour, lostArmour);

        Show(0, WeaponTile(player, 2, InputAction.SelectSlot2));
        Show(1, WeaponTile(player, 1, InputAction.SelectSlot1));
        if (player.GadgetManager.GadgetAbility.Value is not null)
            Show(2, GadgetTile(player));

        if (player.AbilityManager.GetAbilitySpec(AbilityType.HeroAbility)?.Value is { } move)
            Show(3, AbilityTile(move, InputAction.Hero_Ability));

        if (player.AbilityManager.GetAbilitySpec(AbilityType.SupportAbility)?.Value is { } support && support.CanActivateAbility())
            Show(4, AbilityTile(support, InputAction.Support_Ability));
    }

    private void ShowBar(int row, string term, float present, float most, Color color, Vanishing lost)
    {
        var screen = World.View.Screen;
        var low = new Vector2(Margin, Margin + row * (BarSize.Y + 5));
        var part = most > 0 ? Math.Clamp(present / most, 0, 1) : 0;
        screen.Box(low + BarSize / 2, BarSize + new Vector2(4), 6, Back);
        Fill(lost.Follow(part, World.Clock.Delta), Color.White.WithOpacity(0.65f));
        Fill(part, color);
        screen.Write(World.Translations[term], low + new Vector2(8, 5), 14);
        screen.Write(Pair(present, most), low + new Vector2(BarSize.X - 8, 5), 15, align: TextAlign.Right);

        void Fill(float part, Color paint)
        {
            var size = BarSize with { X = BarSize.X * part };
            if (size.X >= 1)
                screen.Box(low + size / 2, size, 4, paint);
        }
    }

    /// <param name="place">Counted from the right.</param>
    private void Show(int place, KeyTile tile)
    {
        var screen = World.View.Screen;
        tile.Show(screen, new(screen.Size.X - Margin - KeyTile.Size.X / 2 - place * (KeyTile.Size.X + Gap), Margin + KeyTile.Size.Y / 2), Break(tile.Name));
    }

    /// <summary>The first word of a long name stands by itself.</summary>
    private string[] Break(string name)
    {
        if (!names.TryGetValue(name, out var lines))
            names[name] = lines = World.View.Screen.Measure(name, KeyTile.NameSize) > KeyTile.Size.X - Gap ? name.Split(' ', 2) : [name];

        return lines;
    }

    private KeyTile WeaponTile(PlayerEntity player, int slot, InputAction key)
    {
        var weapon = player.CharacterInventory.GetSlotWeaponData(slot);
        var isChosen = slot == player.CharacterInventory.CurrentSelectedSlotIndex.Value;
        return new(keys[key], weapon is not null && weapons.TryGetValue(weapon.Id, out var shown) ? World.Translations[shown.WeaponName] : "")
        {
            IsChosen = isChosen,
            IsReady = weapon is not null,
            Left = isChosen ? Pair(player.CurrentAmmo.Value, player.MaxAmmo.Value) : "",
        };
    }

    private KeyTile GadgetTile(PlayerEntity player) =>
        new(keys[InputAction.Gadget_Ability], items.TryGetValue(player.GadgetManager.GadgetItemId.Value ?? "", out var item) ? World.Translations[item.NameLocalizationKey] : "")
        {
            IsReady = player.CurrentGadgetCharge.Value > 0,
            Left = Pair(player.CurrentGadgetCharge.Value, player.MaxCurrentGadgetCharge.Value),
        };

    private KeyTile AbilityTile(AbilitySpec ability, InputAction key)
    {
        var (left, whole) = ability.CheckCooldown();
        return new(keys[key], abilities.TryGetValue(ability.Ability.Id.Id, out var shown) ? World.Translations[shown.NameLocalizationKey] : "")
        {
            Wait = whole > 0 ? Math.Clamp(left / whole, 0, 1) : 0,
            Left = left > 0 ? Whole(left) : "",
        };
    }

    private string Whole(float time)
    {
        var rounded = (int)MathF.Ceiling(time);
        if (!seconds.TryGetValue(rounded, out var text))
            seconds[rounded] = text = string.Create(CultureInfo.InvariantCulture, $"{rounded}");

        return text;
    }

    /// <summary>The same few pairs come again and again.</summary>
    private string Pair(float present, float most)
    {
        // What kills somebody may take more than he had.
        var pair = (MathF.Ceiling(MathF.Max(present, 0)), MathF.Ceiling(most));
        if (!pairs.TryGetValue(pair, out var text))
            pairs[pair] = text = string.Create(CultureInfo.InvariantCulture, $"{pair.Item1} / {pair.Item2}");

        return text;
    }
}
