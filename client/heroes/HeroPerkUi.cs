using Borvane.Client.Match.Texts;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Heroes;

/// <summary>Shows a hero's perks, and the slots for more.</summary>
public sealed class HeroPerkUi : Component
{
    /// <summary>Heroes can't reach a higher level yet.</summary>
    private const int HERO_LEVEL = 1;

    public required Button InfoButton { get; init; }

    /// <summary>One for each slot that a hero can have.</summary>
    public required IReadOnlyList<ButtonUi> PerkButtons { get; init; }

    /// <summary>On the buttons, in the same order, like the next ones.</summary>
    public required IReadOnlyList<PerkLevelView> PerkLevelViews { get; init; }

    public required IReadOnlyList<ClassSign> ClassSigns { get; init; }

    /// <summary>Shows the perks that the hero has now.</summary>
    public void Initialize(HeroInfoViewModel viewModel, CharacterItemData characterItemData)
    {
        var slots = characterItemData.PerkSlotsConfig.PerkData;
        var worn = viewModel.LoadOut.Value?.Perks ?? [];
        for (var i = 0; i < PerkButtons.Count; i++)
        {
            var isOpen = i < slots.Count && slots[i].UnlockLevel <= HERO_LEVEL;
            var perk = isOpen && i < worn.Count ? worn[i] : default;
            Show(PerkButtons[i], PerkLevelViews[i], isOpen, perk);
            ClassSigns[i].Icon = perk is { Item: not null, Own: null } ? viewModel.HeroViewModel.Value!.ClassIcon : null;
        }
    }

    private static void Show(ButtonUi slot, PerkLevelView level, bool isOpen, WornItem perk)
    {
        AbilityUiData? shown = null;
        if (perk.Item is { } item)
            ServiceLocator.Resolve<IAbilityUiRepository>().TryGetValue(item.AbilityId.Id, out shown);

        var isWorn = shown is not null;
        slot.Button.IsInteractable = isOpen;
        slot.Button.Skin = isWorn && perk.Own is not null ? CellSkin.Of(perk.Item.Rarity) : isOpen ? SlotSkin.Free : SlotSkin.Locked;
        slot.Icon!.Shown = isWorn ? ItemPictures.Find(perk.Item) : null;
        slot.Text!.Text = isWorn ? Icons.Named(shown!.Icon) : isOpen ? Icons.Add : Icons.Lock;
        slot.Text.Color = isWorn ? Color.White : isOpen ? Palette.Soft : Palette.OffLetters;
        level.Object.IsActive = isWorn;
        if (isWorn)
            level.Initialize(perk.Item);
    }
}
