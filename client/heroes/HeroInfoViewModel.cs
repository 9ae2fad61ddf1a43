using Borvane.Client.Inventory;
using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Heroes;

/// <summary>The details and the equipment of the hero that the player has chosen in the roster.</summary>
public sealed class HeroInfoViewModel : PanelViewModel
{
    private const InventoryTabFlag AllTabs =
        InventoryTabFlag.Gadgets | InventoryTabFlag.Crafting | InventoryTabFlag.Parts | InventoryTabFlag.Crates | InventoryTabFlag.Perks;

    private readonly HeroRosterInfoModel chosen = ServiceLocator.Resolve<HeroRosterInfoModel>();
    private readonly PlayerLoadOutSelectionModel selection = ServiceLocator.Resolve<PlayerLoadOutSelectionModel>();
    private readonly ReactiveProperty<bool> isHeroSelected = new();
    private readonly ReactiveProperty<string> rarityLocalizationKey = new("");
    private readonly ReactiveProperty<Color> rarityTextColor = new(Color.White);
    private readonly InventoryItemViewModel gadget = new();
    private readonly ReactiveProperty<HeroLoadOut?> loadOut = new();
    private readonly ReactiveProperty<InventoryItemViewModel?> equippedGadgetViewModel = new();
    private readonly ReactiveCollection<InventoryItem> equippedPerksCollection = [];
    private readonly ReactiveProperty<IReadOnlyList<InventoryItem>> updatedInventory = new([]);

    public HeroInfoViewModel(
        Navigator navigator,
        IRoute lobbyRoute,
        GenericPopupViewModel genericPopupViewModel,
        HeroTransferConfirmationViewModel heroTransferConfirmationViewModel)
        : base(navigator)
    {
        MenuCharacterViewModel = new(chosen.HeroCharacterItemData);
        this.WhenActivated((CompositeDisposable group) =>
        {
            HeroSelectedCommand.Listen(this, group, _ => OnHeroSelected(navigator, lobbyRoute));
            ShowPerksInfo.SelectMany(_ => FtueServiceUtility.ShowAboutPerks(genericPopupViewModel, navigator, null)).Listen(this, group, static _ => { });
            OpenInventoryGadgetCommand.Listen(this, group, _ => OpenInventory(InventoryTab.Gadgets));
            OpenInventoryPerksCommand.Listen(this, group, _ => OpenInventory(InventoryTab.Perks));
            OpenInventoryUrl
                .SelectMany(_ => heroTransferConfirmationViewModel.Show(HeroViewModel.Value, equippedGadgetViewModel.Value, equippedPerksCollection))
                .WhereTrue()
                .Listen(this, group, static _ => OpenUrl.OpenNexaportUrl("/inventory"));

            chosen.HeroAssetId.CombineLatest(selection.SelectedHeroAssetId, static (shown, selected) => shown == selected)
                .Listen(this, group, isSelected => isHeroSelected.Value = isSelected);
            HeroViewModel.Listen(this, group, ReadRarity);
            FollowEquipment(group);
        });
    }

    public IReadOnlyReactiveProperty<HeroRosterProfileViewModel?> HeroViewModel => chosen.HeroViewModel;

    public MenuCharacterViewModel MenuCharacterViewModel { get; }

    /// <summary>Whether the hero is selected for the next match.</summary>
    public IReadOnlyReactiveProperty<bool> IsHeroSelected => isHeroSelected;

    public IReadOnlyReactiveProperty<string> RarityLocalizationKey => rarityLocalizationKey;

    public IReadOnlyReactiveProperty<Color> RarityTextColor => rarityTextColor;

    /// <summary>Everything that the hero takes into a match.</summary>
    public IReadOnlyReactiveProperty<HeroLoadOut?> LoadOut => loadOut;

    /// <summary>The gadget that the player has equipped; null for the default of the class, which can't be transferred.</summary>
    public IReadOnlyReactiveProperty<InventoryItemViewModel?> EquippedGadgetViewModel => equippedGadgetViewModel;

    /// <summary>The perks that the player has equipped, in the order of the slots.</summary>
    public IReadOnlyReactiveCollection<InventoryItem> EquippedPerksCollection => equippedPerksCollection;

    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItem>> UpdatedInventory => updatedInventory;

    /// <summary>Selects the hero for the next match.</summary>
    public ReactiveCommand HeroSelectedCommand { get; } = new();

    public ReactiveCommand ShowPerksInfo { get; } = new();

    public ReactiveCommand OpenInventoryGadgetCommand { get; } = new();

    public ReactiveCommand OpenInventoryPerksCommand { get; } = new();

    /// <summary>Opens the web page where the hero can be transferred.</summary>
    public ReactiveCommand OpenInventoryUrl { get; } = new();

    public void OnHeroSelected(Navigator navigator, IRoute lobbyRoute)
    {
        ServiceLocator.Resolve<ISaveService>().SaveSelectedHeroAssetId(chosen.HeroAssetId.Value ?? "");
        StarterLoadOut.Select(HeroViewModel.Value?.Item);
        navigator.NavigateAndReset(lobbyRoute);
    }

    /// <summary>Shows only one tab, for this hero.</summary>
    private void OpenInventory(InventoryTab tab)
    {
        var inventory = ServiceLocator.Resolve<IInventoryViewModel>();
        inventory.InventoryLoadOutModel.SetSelectedHeroAssetId(chosen.HeroAssetId.Value);
        inventory.ShowTab(tab, AllTabs & ~(InventoryTabFlag)(1 << (int)tab));
    }

    private void ReadRarity(HeroRosterProfileViewModel? hero)
    {
        if (hero?.ItemData is not { } data || !ServiceLocator.Resolve<IItemRarityClientRepository>().TryGetValue(data.Rarity, out var rarity))
            return;

        rarityLocalizationKey.Value = rarity.LocalizationKey;
        rarityTextColor.Value = rarity.TextColor;
    }

    private void FollowEquipment(CompositeDisposable group)
    {
        var inventory = ServiceLocator.Resolve<IInventoryService>();
        Show(inventory.Inventory.Value);
        var hasAnswer = new ReactiveProperty<bool>();
        inventory.FetchInventory().OrExplain().Finally(() => hasAnswer.Value = true).Listen(this, group, static _ => { });

        // Equipment that was changed a moment ago may be confirmed only now.
        var session = ServiceLocator.Resolve<IPlayerSessionModel>();
        var changes = Observable.Merge(
            session.GadgetEquippedCommand, session.GadgetUnequippedCommand, session.PerksEquippedCommand, session.PerksUnequippedCommand);
        hasAnswer.FirstTrue()
            .SelectMany(_ => inventory.Inventory)
            .CombineLatest(changes.AsUnit().StartWith(Unit.Default), static (items, _) => items)
            .Listen(this, group, Show);
    }

    private void Show(IReadOnlyList<InventoryItem> items)
    {
        updatedInventory.Value = items;
        if (HeroViewModel.Value?.Item is not { ItemData: CharacterItemData } hero)
            return;

        var worn = HeroLoadOut.Of(hero);
        gadget.SetItem(
            worn.Gadget.Own, worn.Gadget.Item, InventoryItemViewModel.QuantityFormat.None, 1, 1, 0, ServiceLocator.Resolve<IItemRarityClientRepository>());
        equippedGadgetViewModel.SetValueAndForceNotify(worn.Gadget.Own is null ? null : gadget);
        equippedPerksCollection.Clear();
        foreach (var perk in worn.Perks)
        {
            if (perk.Own is { } own)
                equippedPerksCollection.Add(own);
        }

        loadOut.SetValueAndForceNotify(worn);
    }
}

/// <summary>Makes and registers the view model of a hero's details.</summary>
public sealed class HeroInfoViewModelProvider : ReactiveViewModelProvider<HeroInfoViewModel>
{
    private HeroInfoViewModel? viewModel;

    public required Route LobbyRoute { get; init; }

    public required GenericPopupViewModelProvider GenericPopupViewModelProvider { get; init; }

    public required HeroTransferConfirmationViewModelProvider HeroTransferConfirmationViewModelProvider { get; init; }

    public override HeroInfoViewModel ViewModel => viewModel!;

    protected override void Created()
    {
        viewModel = new(
            Navigator.Of(Object),
            LobbyRoute,
            GenericPopupViewModelProvider.ViewModel,
            HeroTransferConfirmationViewModelProvider.ViewModel);
        ServiceLocator.Register(viewModel);
    }

    protected override void Destroyed() => ServiceLocator.Unregister(viewModel!);
}
