using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using static Borvane.Client.Inventory.InventoryItemViewLayoutGroup;

namespace Borvane.Client.Season;

/// <summary>Shows the possible contents of the daily gift, and when there is one.</summary>
public sealed class DailyRewardView : PopupView<DailyRewardViewModel>
{
    private readonly SerialDisposable timerDisposable = new();

    public required InventoryItemViewLayoutGroup PossibleItemsGroup { get; init; }

    /// <summary>Hidden while a gift is available.</summary>
    public required Label ErrorMessage { get; init; }

    /// <summary>The timer on the button.</summary>
    public required TimerUi OkButtonTimerUi { get; init; }

    public static DailyRewardViewModelProvider AddTo(Widget popups)
    {
        var place = popups.AddLayer("daily gift");
        var subNavigator = popups.AddLayer("over the gift").Object.Add(new NavigatorViewModelProvider());
        var box = Box.Open(place, Awning.Season, 724, canClose: true);
        var title = GenericPopup.AddLine(box, TextStyle.BoxTitle);
        var text = GenericPopup.AddLine(box, TextStyle.Text with { Size = 20 });
        var items = box.Content.Add(new Grid { Cell = new(112), Gap = 18, Width = Length.Fill }, "items");
        var error = GenericPopup.AddLine(box, TextStyle.Text with { Color = Palette.Soft });
        var ok = GenericPopup.AddButton(GenericPopup.AddButtonRow(box), "ok", Paint.Honey);
        var view = box.Object.Add(new DailyRewardView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            TitleText = title,
            DescText = text,
            OkButton = ok,
            CloseButton = box.Close!.Object.Add(new ButtonUi { Button = box.Close }),
            PossibleItemsGroup = items.Object.Add(new InventoryItemViewLayoutGroup { Make = grid => grid.AddItemView(112) }),
            ErrorMessage = error,
            OkButtonTimerUi = ok.Object.Add(new TimerUi { TimerText = ok.Text! }),
            RestoreToDefaultSelectable = true,
            AutoRecoverSelection = true,
        });
        return place.Object.Add(new DailyRewardViewModelProvider
        {
            PopUpRoute = box.AddRoute(place, view), SubNavigator = subNavigator,
        });
    }

    protected override void Created()
    {
        base.Created();
        AnswerByButtons();
        WhenActivated((gift, group) =>
        {
            gift.PossibleItems.Listen(this, group, cells => PossibleItemsGroup.UpdateInstances(cells, ItemViewOptions.ButtonEnabled));
            gift.HasRemainingAdAllowance.CombineLatest(gift.HasAvailableAd, static (hasGift, hasVideo) => (hasGift, hasVideo)).Listen(this, group, latest =>
            {
                OkButton!.Button.IsInteractable = latest is { hasGift: true, hasVideo: true };
                ErrorMessage.Object.IsActive = !OkButton.Button.IsInteractable;
                ErrorMessage.Term = latest.hasGift
                    ? ScriptTerms.ui_rewarded_ads_daily_free_item_unavailable
                    : ScriptTerms.ui_rewarded_ads_daily_free_item_unavailable_body;
            });
            group.Add(Disposable.Create(() => timerDisposable.Disposable = null));
        });
    }

    /// <summary>The base method also writes on the button, so the timer has to start after it.</summary>
    protected override void Show(GenericPopupOptions options, Navigator navigator)
    {
        base.Show(options, navigator);
        var timers = new CompositeDisposable();
        timerDisposable.Disposable = timers;
        var timer = new CompositeDisposable().AddTo(timers);
        ViewModel!.DailyRewardNextRefreshEpoch
            .CombineLatest(ViewModel.HasRemainingAdAllowance, static (end, hasGift) => (end, hasGift))
            .Listen(this, timers, latest =>
            {
                timer.Clear();
                OkButtonTimerUi.Initialize(latest.end, timer, latest.hasGift ? ScriptLocalization.btn_get_rewards : null);
            });
    }
}
