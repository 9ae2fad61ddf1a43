using System.Globalization;
using Borvane.Client.Inventory;
using Borvane.Client.Match.Texts;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Client.Heroes;

/// <summary>Shows a hero's details beside the hero's figure.</summary>
public sealed class HeroInfoView : PanelView<HeroInfoViewModel>
{
    private const string COLLECTIBLE_ID_PARAM = "COLLECTIBLE_ID";

    public required Button HeroSelectButton { get; init; }

    /// <summary>Shown on the button while the hero is selected already.</summary>
    public required Widget SelectedSign { get; init; }

    public required MenuCharacterView CharacterView { get; init; }

    /// <summary>Looks at the hero's figure.</summary>
    public required VirtualCamera Camera { get; init; }

    public required Label HeroName { get; init; }

    public required Label HeroRarity { get; init; }

    public required Label CollectibleId { get; init; }

    public required Label HeroClassIcon { get; init; }

    public required Label HeroClassTitle { get; init; }

    public required Label HeroClassDescription { get; init; }

    public required IReadOnlyList<HeroStatUi> HeroStatUi { get; init; }

    public required Label HeroAbilityIcon { get; init; }

    public required Label HeroAbilityName { get; init; }

    public required Label HeroAbilityDescription { get; init; }

    /// <summary>Shows the gadget of the hero's class while the player has equipped none.</summary>
    public required Button EmptyGadgetSlot { get; init; }

    /// <summary>In that slot, like the next one.</summary>
    public required Picture ClassGadget { get; init; }

    public required ClassSign ClassGadgetSign { get; init; }

    /// <summary>Explains the sign of the hero's class.</summary>
    public required Widget ClassHint { get; init; }

    public required ClassSign ClassHintSign { get; init; }

    public required InventoryItemView HeroEquippedGadgetView { get; init; }

    public required HeroPerkUi PerkInfoView { get; init; }

    public required CurrencyContainerView CurrencyContainerView { get; init; }

    public required Button SentToWalletButton { get; init; }

    /// <summary>Only shown for heroes that can be transferred.</summary>
    public required IReadOnlyList<PlatformToggleableObject> OnChainAssetObjects { get; init; }

    protected override void Created()
    {
        base.Created();
        WhenActivated((info, group) =>
        {
            info.HeroSelectedCommand.BindTo(HeroSelectButton).AddTo(group);
            info.IsHeroSelected.Listen(this, group, isSelected => SelectedSign.Object.IsActive = isSelected);
            info.OpenInventoryUrl.BindTo(SentToWalletButton).AddTo(group);
            CurrencyContainerView.Initialize(info.UpdatedInventory, group);
            info.RarityLocalizationKey.Listen(this, group, term => HeroRarity.Term = term);
            info.RarityTextColor.Listen(this, group, color => HeroRarity.Color = color);
            ServiceLocator.Resolve<MenuCameraModel>().TurnTo(Camera);
            CharacterView.ViewModel = info.MenuCharacterViewModel;
            CharacterView.ActivateView();
            group.Add(Disposable.Create(CharacterView.DeactivateView));
            info.HeroViewModel.Listen(this, group, ShowHero);
            foreach (var toggled in OnChainAssetObjects)
            {
                toggled.IsActive.CombineLatest(info.HeroViewModel, static (isOn, hero) => isOn && hero?.ItemData?.ItemCollection.IsOnChain == true)
                    .Listen(this, group, isShown => toggled.Object.IsActive = isShown);
            }

            BindEquipment(info, group);
        });
    }

    private void BindEquipment(HeroInfoViewModel info, CompositeDisposable group)
    {
        info.OpenInventoryGadgetCommand.BindTo(EmptyGadgetSlot).AddTo(group);
        info.OpenInventoryGadgetCommand.BindTo(HeroEquippedGadgetView.Cell.Button).AddTo(group);
        info.EquippedGadgetViewModel.Listen(this, group, gadget =>
        {
            EmptyGadgetSlot.Object.IsActive = gadget is null;
            HeroEquippedGadgetView.Object.IsActive = gadget is not null;
            if (gadget is not null)
                HeroEquippedGadgetView.UpdateView(gadget);
        });

        info.ShowPerksInfo.BindTo(PerkInfoView.InfoButton).AddTo(group);
        foreach (var perk in PerkInfoView.PerkButtons)
            perk.Button.Clicked.Listen(this, group, _ => info.OpenInventoryPerksCommand.Execute());

        info.LoadOut.WhereNotNull().Listen(this, group, worn =>
        {
            var hero = info.HeroViewModel.Value!;
            ClassGadget.Shown = ItemPictures.Find(worn.Gadget.Item);
            ClassGadgetSign.Icon = ClassHintSign.Icon = hero.ClassIcon;
            PerkInfoView.Initialize(info, (CharacterItemData)hero.ItemData!);
            ClassHint.Object.IsActive = worn.Gadget.Own is null || worn.Perks.Any(static perk => perk.Own is null);
        });
    }

    private void ShowHero(HeroRosterProfileViewModel? cell)
    {
        if (cell is not { Item: InventoryItemCharacter hero, ItemData: CharacterItemData data })
            return;

        HeroName.Term = data.NameLocalizationKey;
        CollectibleId.Set(COLLECTIBLE_ID_PARAM, hero.InventoryItemId!.TokenId.ToString(CultureInfo.InvariantCulture));
        // Without rolled attributes from the backend they are rolled here, with the same random numbers as on a match server.
        var points = hero.DynamicAttributes;
        if (points is null)
            data.TryGetCharacterAttributeValues(ref points);

        var least = ServiceLocator.Resolve<ICharacterRepository>().HeroStatsConfig.MinPoints;
        foreach (var stat in HeroStatUi)
            stat.Initialize(points, least);

        HeroClassIcon.Text = Icons.Named(cell.ClassIcon);
        HeroClassTitle.Term = cell.ClassTitleLocalizationKey;
        HeroClassDescription.Term = cell.ClassDescriptionLocalizationKey;
        var abilityId = hero.HeroAbilityId ?? data.GenerateRandomAbility(data.HeroAbilityDropTable);
        if (!ServiceLocator.Resolve<IAbilityUiRepository>().TryGetValue(abilityId, out var ability))
            return;

        HeroAbilityIcon.Text = Icons.Named(ability.Icon);
        HeroAbilityName.Term = ability.NameLocalizationKey;
        HeroAbilityDescription.Term = ability.DescriptionLocalizationKey;
    }
}
