using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Progression;

/// <summary>Shows the normal and the boosted reward, with a button for each.</summary>
public sealed class QuestBoostPopupView : PopupView<QuestBoostPopupViewModel>
{
    public required Widget ErrorMessageContainer { get; init; }

    public required Button BoostRewardsButton { get; init; }

    public required InventoryItemViewLayoutGroup QuestRewardsGroup { get; init; }

    public required InventoryItemViewLayoutGroup QuestBoostedRewardsGroup { get; init; }

    protected override IObservable<bool> Answers => base.Answers.Merge(BoostRewardsButton.Clicked.Select(_ =>
    {
        ViewModel!.ChooseBoost();
        return true;
    }));

    protected override void Created()
    {
        base.Created();
        AnswerByButtons();
        WhenActivated((boost, group) =>
        {
            boost.HasAvailableAd.Listen(this, group, hasVideo =>
            {
                ErrorMessageContainer.Object.IsActive = !hasVideo;
                BoostRewardsButton.IsInteractable = hasVideo;
            });
            boost.QuestRewards.Listen(this, group, rewards => QuestRewardsGroup.UpdateInstances(rewards, default));
            boost.QuestBoostedRewards.Listen(this, group, rewards => QuestBoostedRewardsGroup.UpdateInstances(rewards, default));
        });
    }
}

/// <summary>Builds the popup that offers a larger reward for watching a video.</summary>
internal static class QuestBoostPopup
{
    public static QuestBoostPopupViewModelProvider AddTo(Widget screen)
    {
        var place = screen.AddLayer("quest boost");
        var box = Box.Open(place, Awning.Quests, 760, canClose: true);
        var title = GenericPopup.AddLine(box, TextStyle.BoxTitle);
        var text = GenericPopup.AddLine(box, TextStyle.Text with { Size = 20 });
        var offers = box.Content.Add(new Row { Gap = 20, Width = Length.Fill });
        var (plain, claim) = AddOffer(offers, ScriptTerms.ui_rewarded_ads_quest_boost_normal_rewards, Paint.Slate);
        var (boosted, boost) = AddOffer(offers, ScriptTerms.ui_rewarded_ads_quest_boost_boosted_rewards, Paint.Honey, Icons.SmartDisplay);
        boost.Text!.Term = ScriptTerms.btn_boost;
        var none = GenericPopup.AddLine(box, TextStyle.Text with { Color = Palette.Soft }, ScriptTerms.ui_rewarded_ads_quest_boost_unavailable_body);
        var view = box.Object.Add(new QuestBoostPopupView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            TitleText = title,
            DescText = text,
            OkButton = claim,
            CloseButton = box.Close!.Object.Add(new ButtonUi { Button = box.Close }),
            BoostRewardsButton = boost.Button,
            ErrorMessageContainer = none,
            QuestRewardsGroup = plain,
            QuestBoostedRewardsGroup = boosted,
            RestoreToDefaultSelectable = true,
            AutoRecoverSelection = true,
        });
        return place.Object.Add(new QuestBoostPopupViewModelProvider { PopUpRoute = box.AddRoute(place, view) });
    }

    /// <summary>Adds a note with a reward, and the button that claims it.</summary>
    private static (InventoryItemViewLayoutGroup Rewards, ButtonUi Button) AddOffer(Row into, string term, Paint paint, string? icon = null)
    {
        var note = into.Add(new Column { Gap = 14, Width = Length.Fill, Padding = new(14, 14, 14, 18), Skin = Plate.Paper }, "offer");
        note.AddLabel(TextStyle.Row.OnPaper, term);
        var items = note.Add(new Row { Gap = 10, Height = 92 });
        var rewards = items.Object.Add(new InventoryItemViewLayoutGroup { Make = row => row.AddItemView(92) });
        var button = GenericPopup.AddButton(note.Add(new Row()), term, paint, icon);
        return (rewards, button);
    }
}
