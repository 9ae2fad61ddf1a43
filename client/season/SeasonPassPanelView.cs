using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Ui;

namespace Borvane.Client.Season;

/// <summary>Shows the season.</summary>
public sealed class SeasonPassPanelView : EntryPanelView<SeasonPassPanelViewModel>
{
    private readonly SerialDisposable timerDisposable = new();

    public required Widget LoadingIndicator { get; init; }

    /// <summary>Hidden after the last level.</summary>
    public required Widget CurrencyProgressPlace { get; init; }

    /// <summary>The player's experience within the level, and how much the level takes.</summary>
    public required Label CurrencyProgress { get; init; }

    public required TimerUi TimerUi { get; init; }

    public required Button QuestButton { get; init; }

    public required Button PremiumPurchaseButton { get; init; }

    public required Button OpenPartnershipUrlButton { get; init; }

    public required Label PartnerShipIcon { get; init; }

    public required CurrencyContainerView CurrencyContainerView { get; init; }

    public required QuestRedDotNotificationView QuestRedDotNotificationView { get; init; }

    protected override void Created()
    {
        base.Created();
        WhenActivated((season, group) =>
        {
            CurrencyContainerView.Initialize(ServiceLocator.Resolve<IInventoryRepository>().Inventory, group);
            season.IsLoading.Listen(this, group, isLoading => LoadingIndicator.Object.IsActive = isLoading);
            season.CurrentXp.CombineLatest(season.XpRequiredProgressToNextLevel, static (xp, needed) => $"{xp} / {needed}")
                .SubscribeToText(CurrencyProgress)
                .AddTo(group);
            season.CurrencyRequirementData
                .CombineLatest(season.CurrentLevel, season.XpRequiredProgressToNextLevel, season.IsLoading, static (data, level, needed, isLoading) =>
                    !isLoading && needed > 0 && level < data?.CurrencyRequirements.Count)
                .Listen(this, group, hasNextLevel => CurrencyProgressPlace.Object.IsActive = hasNextLevel);
            season.NextRefreshEpoch.Listen(this, group, StartTimer);
            group.Add(Disposable.Create(() => timerDisposable.Disposable = null));
            season.OpenQuestCommand.BindTo(QuestButton).AddTo(group);
            season.PurchaseSeasonPassPremiumCommand.BindTo(PremiumPurchaseButton).AddTo(group);
            season.IsSeasonPassPremiumActive.Listen(this, group, isBought => PremiumPurchaseButton.Object.IsActive = !isBought);
            season.OpenPartnershipUrlCommand.BindTo(OpenPartnershipUrlButton).AddTo(group);
            season.OpenPartnershipUrlCommand.CanExecute.Listen(this, group, hasPartner => OpenPartnershipUrlButton.Object.IsActive = hasPartner);
            season.PartnershipIcon.WhereNotNull().Listen(this, group, icon => PartnerShipIcon.Text = Ui.Look.Icons.Named(icon));
            QuestRedDotNotificationView.Setup(ServiceLocator.Resolve<QuestRedDotNotificationViewModel>(), group);
        });
    }

    private void StartTimer(double end)
    {
        var timer = new CompositeDisposable();
        timerDisposable.Disposable = timer;
        TimerUi.Initialize(end, timer);
    }
}
