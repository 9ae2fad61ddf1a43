using System.Reactive.Subjects;
using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using static Borvane.Client.Inventory.InventoryItemViewLayoutGroup;

namespace Borvane.Client.Rewards;

/// <inheritdoc cref="IRewardsViewModel"/>
public sealed class RewardsViewModel : PanelViewModel, IRewardsViewModel
{
    private readonly Navigator navigator;
    private readonly IRoute route;
    private readonly HeroArrivals arrivals;
    private readonly ReactiveProperty<RewardsPreRevealSequence> preRevealSequence = new();
    private readonly ReactiveProperty<ItemData?> sourceItemData = new();
    private readonly ReactiveProperty<IReadOnlyList<InventoryItem>> items = new([]);
    private readonly ReactiveProperty<IReadOnlyList<InventoryItemCharacter>?> heroRevealItems = new();
    private readonly ReactiveProperty<ItemViewOptions> rewardSummaryItemsAdditionalOptions = new();
    private Action? closeCallback;

    /// <param name="subPanelsNavigator">The navigator of the reveal and the summary, inside the panel.</param>
    public RewardsViewModel(
        Navigator navigator, Navigator subPanelsNavigator, IRoute route, IRoute rewardsRevealRoute, IRoute rewardsSummaryRoute, HeroArrivals arrivals)
        : base(navigator)
    {
        this.navigator = navigator;
        this.route = route;
        this.arrivals = arrivals;
        RewardsRevealRoute = rewardsRevealRoute;
        RewardsSummaryRoute = rewardsSummaryRoute;
        this.WhenActivated((CompositeDisposable group) =>
        {
            var hasOnlySummary = preRevealSequence.Value == RewardsPreRevealSequence.SkipToSummary && heroRevealItems.Value is { Count: 0 };
            subPanelsNavigator.NavigateTo(hasOnlySummary ? rewardsSummaryRoute : rewardsRevealRoute);
            group.Add(Disposable.Create(() => End(subPanelsNavigator)));
        });
    }

    public IRoute RewardsRevealRoute { get; }

    public IRoute RewardsSummaryRoute { get; }

    public IReadOnlyReactiveProperty<RewardsPreRevealSequence> PreRevealSequence => preRevealSequence;

    public IReactiveProperty<bool> IsSuccessful { get; } = new ReactiveProperty<bool>();

    public IReadOnlyReactiveProperty<ItemData?> SourceItemData => sourceItemData;

    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItem>> Items => items;

    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItemCharacter>?> HeroRevealItems => heroRevealItems;

    public IReadOnlyReactiveProperty<ItemViewOptions> RewardSummaryItemsAdditionalOptions => rewardSummaryItemsAdditionalOptions;

    /// <summary>The term of the message that crafting was successful.</summary>
    public ReactiveProperty<string> SuccessLocalizeTerm { get; } = new("");

    /// <summary>The term of the message that crafting has failed.</summary>
    public ReactiveProperty<string> FailureLocalizeTerm { get; } = new("");

    public IObservable<Unit> Show(ItemData blueprintData, IReadOnlyList<InventoryItem> itemList)
    {
        if (itemList.Count == 0)
            return ShowError(ScriptTerms.ui_crafting_service_general_error).AsUnit();

        var heroes = NewHeroesIn(itemList);
        return Open(() =>
        {
            preRevealSequence.Value = SequenceOf(blueprintData);
            switch (preRevealSequence.Value)
            {
                case RewardsPreRevealSequence.SupplyCrateOpening or RewardsPreRevealSequence.ItemCrafting:
                    SuccessLocalizeTerm.Value = ScriptTerms.ui_rewards_crafting_successful;
                    FailureLocalizeTerm.Value = ScriptTerms.ui_rewards_crafting_fail;
                    break;
                case RewardsPreRevealSequence.PerkUpgrading:
                    SuccessLocalizeTerm.Value = ScriptTerms.ui_rewards_upgrading_successful;
                    FailureLocalizeTerm.Value = ScriptTerms.ui_rewards_upgrading_fail;
                    break;
            }

            sourceItemData.Value = blueprintData;
            rewardSummaryItemsAdditionalOptions.Value = 0;
            SetItems(itemList, heroes);
        });
    }

    public IObservable<bool> ShowSummary(
        IReadOnlyList<InventoryItem> itemList, string serviceErrorDescriptionTerm, ItemViewOptions additionalOptions = default, Action? onClose = null)
    {
        if (itemList.Count == 0)
            return ShowError(serviceErrorDescriptionTerm).Select(_ => false);

        var heroes = NewHeroesIn(itemList);
        return Open(() =>
        {
            preRevealSequence.Value = RewardsPreRevealSequence.SkipToSummary;
            rewardSummaryItemsAdditionalOptions.Value = additionalOptions;
            closeCallback = onClose;
            SetItems(itemList, heroes);
        }).Select(_ => true);
    }

    public IObservable<bool> ShowRevealOnly(IReadOnlyList<InventoryItem> itemList, string serviceErrorDescriptionTerm)
    {
        if (itemList.Count == 0)
            return ShowError(serviceErrorDescriptionTerm).Select(_ => false);

        return Open(() =>
        {
            preRevealSequence.Value = RewardsPreRevealSequence.ShowRevealOnly;
            SetItems(itemList, null);
        }).Select(_ => true);
    }

    public IObservable<bool> Show(InventoryItemCharacter inventoryItemCharacter)
    {
        if (!arrivals.IsNew(inventoryItemCharacter.CharacterItemData!))
            return ShowSummary([inventoryItemCharacter], ScriptTerms.ui_quest_service_general_error);

        return Open(() =>
        {
            preRevealSequence.Value = RewardsPreRevealSequence.HeroReveal;
            sourceItemData.Value = inventoryItemCharacter.CharacterItemData;
            rewardSummaryItemsAdditionalOptions.Value = 0;
            SetItems([], null);
        }).Select(_ => true);
    }

    private static RewardsPreRevealSequence SequenceOf(ItemData source) => source.ItemCollection.CollectionType switch
    {
        CollectionType.SupplyCrate or CollectionType.OffChainSupplyCrate => RewardsPreRevealSequence.SupplyCrateOpening,
        CollectionType.OffChainBlueprint when source is BlueprintData { RecipeType: RecipeType.RecipePerk } => RewardsPreRevealSequence.PerkUpgrading,
        CollectionType.OffChainBlueprint or CollectionType.Blueprint => RewardsPreRevealSequence.ItemCrafting,
        _ => RewardsPreRevealSequence.None,
    };

    private static IObservable<bool> ShowError(string descriptionTerm) => ServiceLocator.Resolve<ErrorPopupManager>().EnqueueError(new()
    {
        Header = ScriptTerms.title_error,
        Title = ScriptTerms.title_error,
        Desc = descriptionTerm,
        PopupActions = GenericPopupActions.Close | GenericPopupActions.Ok,
        IsLocalized = true,
    });

    /// <summary>Finds the new heroes that have a large picture.</summary>
    private InventoryItemCharacter[] NewHeroesIn(IReadOnlyList<InventoryItem> items) =>
    [
        .. items.OfType<InventoryItemCharacter>()
            .Where(hero => hero.CharacterItemData is { } data && arrivals.IsNew(data) && FighterPictures.FindFigure(data.CharacterId.Id) is not null),
    ];

    private void SetItems(IReadOnlyList<InventoryItem> granted, IReadOnlyList<InventoryItemCharacter>? heroes)
    {
        heroRevealItems.Value = heroes;
        items.Value = heroes is null ? granted : [.. heroes, .. granted.Where(item => !heroes.Contains(item))];
    }

    /// <summary>
    /// Opens the panel, even without a subscriber: at once, or when the player has closed the rewards that are shown now.
    /// </summary>
    private IObservable<Unit> Open(Action prepare)
    {
        var opened = new AsyncSubject<Unit>();
        if (IsFree())
            Begin();
        else
            World.Current.Updates.FirstAsync(_ => IsFree()).Subscribe(_ => Begin());

        return opened;

        bool IsFree() => !route.IsActivated.Value && !navigator.Holds(route);

        void Begin()
        {
            prepare();
            navigator.NavigateTo(route).DefaultIfEmpty().Subscribe(opened);
        }
    }

    private void End(Navigator subPanelsNavigator)
    {
        subPanelsNavigator.NavigateAndReset();
        if (ServiceLocator.TryResolve<ILevelUpPopupViewModel>(out var levelUp))
            levelUp.ShowLevelUpIfNeeded();

        var callback = closeCallback;
        closeCallback = null;
        callback?.Invoke();
    }
}

/// <summary>Makes the view model that shows all rewards, and registers it.</summary>
public sealed class RewardsViewModelProvider : ReactiveViewModelProvider<RewardsViewModel>
{
    private RewardsViewModel? viewModel;

    public required Route Route { get; init; }

    public required NavigatorViewModelProvider SubPanelsNavigator { get; init; }

    public required Route RewardsRevealRoute { get; init; }

    public required Route RewardsSummaryRoute { get; init; }

    public override RewardsViewModel ViewModel => viewModel!;

    protected override void Created()
    {
        var arrivals = new HeroArrivals();
        ServiceLocator.Resolve<IInventoryRepository>().Inventory.Listen(this, arrivals.Update);
        viewModel = new(Navigator.Of(Object), SubPanelsNavigator.ViewModel, Route, RewardsRevealRoute, RewardsSummaryRoute, arrivals);
        ServiceLocator.Register<IRewardsViewModel>(viewModel);
    }

    protected override void Destroyed() => ServiceLocator.Unregister<IRewardsViewModel>();
}
