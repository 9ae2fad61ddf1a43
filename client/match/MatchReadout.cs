using System.Globalization;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Client.Match;

/// <summary>The player's health, armour, magazine and weapons in a corner, in plain words.</summary>
public sealed class MatchReadout : Component
{
    private static readonly Color Idle = Color.White.WithOpacity(0.55f);

    private readonly Dictionary<(float, float), string> pairs = [];
    private PlayerManager players = null!;
    private IWeaponUiRepository weapons = null!;
    private IItemRepository items = null!;

    protected override void Started()
    {
        players = ServiceLocator.Resolve<PlayerManager>();
        items = ServiceLocator.Resolve<IItemRepository>();
        weapons = World.Assets.Get<WeaponUiRepository>("weapon_texts");
    }

    protected override void Update()
    {
        if (players.PlayerEntity.Value is not { } player)
            return;

        var (screen, words) = (World.View.Screen, World.Translations);
        screen.Write(words["ui_hero_stat_max_health"], new(28, 52), 18, Idle);
        screen.Write(Pair(player.Health.Value, player.MaxHealth.Value), new(100, 52), 22);
        screen.Write(words["ui_hero_stat_max_armour"], new(28, 26), 18, Idle);
        screen.Write(Pair(player.Armour.Value, player.MaxArmour.Value), new(100, 26), 22);

        var right = screen.Size.X - 28;
        if (player.GadgetManager.GadgetAbility.Value is not null)
            ShowGadget(player, new(right, 118));

        screen.Write(Pair(player.CurrentAmmo.Value, player.MaxAmmo.Value), new(right, 84), 30, align: TextAlign.Right);
        ShowSlot(player, 1, "1", new(right, 52));
        ShowSlot(player, 2, "2", new(right, 26));
    }

    private void ShowGadget(PlayerEntity player, Vector2 place)
    {
        var color = player.CurrentGadgetCharge.Value > 0 ? Color.White : Idle;
        var name = items.TryGetValue(player.GadgetManager.GadgetItemId.Value ?? "", out var item) ? World.Translations[item.NameLocalizationKey] : "-";
        World.View.Screen.Write(name, place - new Vector2(64, 0), 18, color, TextAlign.Right);
        World.View.Screen.Write(Pair(player.CurrentGadgetCharge.Value, player.MaxCurrentGadgetCharge.Value), place - new Vector2(20, 0), 18, color, TextAlign.Right);
        World.View.Screen.Write("G", place, 18, color, TextAlign.Right);
    }

    private void ShowSlot(PlayerEntity player, int slot, string key, Vector2 place)
    {
        var weapon = player.CharacterInventory.GetSlotWeaponData(slot);
        var name = weapon is not null && weapons.TryGetValue(weapon.Id, out var shown) ? World.Translations[shown.WeaponName] : "-";
        var color = slot == player.CharacterInventory.CurrentSelectedSlotIndex.Value ? Color.White : Idle;
        World.View.Screen.Write(name, place - new Vector2(24, 0), 18, color, TextAlign.Right);
        World.View.Screen.Write(key, place, 18, color, TextAlign.Right);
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
