using Borvane.Client.Av;
using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Progression;

/// <summary>Builds the popup for a new level.</summary>
internal static class LevelUpPopup
{
    private const float CellSize = 118;

    /// <summary>Darkens the screen below.</summary>
    private static readonly Plate Night = new() { Color = Color.Hex(0x10152A).WithOpacity(0.7f) };

    private static readonly Timeline In = new Timeline(0.45f)
        .Move<Box>("", 0, 0.12f, (box, part) => box.Opacity = part)
        .Move<Widget>("Stack/ribbon", 0, 0.25f, (ribbon, part) => ribbon.Shift = new(-ribbon.Area.Size.X * 1.2f * (1 - part), 0))
        .Move<Widget>("Stack/star", 0.1f, 0.45f, (star, part) => star.Scale = part, Ease.Overshoot)
        .Cue(0.1f, static _ => Cue.RewardLegendary.Play());

    private static readonly Timeline Out = new Timeline(0.1f).Move<Box>("", 0, 0.1f, (box, part) => box.Opacity = 1 - part);

    public static LevelUpPopupViewModelProvider AddTo(Widget screen, Route playerProgressionRoute)
    {
        var place = screen.AddLayer("level up");
        var box = Box.OpenVeil(place);
        box.Add(new Stack { Width = Length.Fill, Height = Length.Fill, Skin = Night }, "night").Object.MoveAmongSiblings(0);
        box.Frame.Add(new Rays { Color = Palette.Sky, Size = 1900, Anchor = At.Top, Offset = new(0, -180) });
        var star = box.Frame.Add(new Stack { Width = 340, Height = 340, Anchor = At.Top, Offset = new(0, -2) }, "star");
        star.AddStar(340);
        var level = star.AddLabel(TextStyle.Huge with { Size = 124, RimWidth = 9 });
        box.Frame.Add(new Ribbon { Term = ScriptTerms.level_up_title, Thickness = 128, Height = 128, Anchor = At.Top, Offset = new(0, -306) }, "ribbon");
        var rewards = box.Frame.Add(new Row { Gap = 70, Anchor = At.Top, Offset = new(0, -458) });
        var (_, current) = AddReward(rewards, ScriptTerms.level_up_current_reward, Color.White);
        var (next, following) = AddReward(rewards, ScriptTerms.level_up_next_reward, Palette.Soft);
        following.Cell.Tint = Color.Hex(0xB0B0B0);
        var levels = box.Frame.AddButton(Paint.Honey, ScriptTerms.btn_go_to_player_progression, size: ButtonSize.Large);
        levels.Anchor = At.Top;
        levels.Offset = new(0, -632);
        levels.Width = Length.Content with { AtLeast = 320 };
        var close = box.Frame.Add(new Button { Width = 54, Height = 54, Skin = RoundSkin.Close, Anchor = At.TopRight, Offset = new(-32, -28) });
        close.AddIcon(Icons.Close, 28);
        var view = box.Object.Add(new LevelPopupView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            DefaultControl = levels,
            RestoreToDefaultSelectable = true,
            LevelText = level,
            CloseButton = close,
            GoToPlayerProgressionButton = levels,
            CurrentLevelReward = current,
            NextLevelReward = following,
            NextLevel = next,
        });
        return place.Object.Add(new LevelUpPopupViewModelProvider
        {
            PopUpRoute = place.Object.Add(new PopUpRoute { View = view, Transition = AddMotion(box) }),
            PlayerProgressionRoute = playerProgressionRoute,
        });
    }

    private static Transition AddMotion(Box box) =>
        box.Object.Add(new Transition { TimelineDirector = box.Object.Add(new Director()), BuildIn = In, BuildOut = Out });

    private static (Widget Place, InventoryItemView View) AddReward(Row into, string term, Color color)
    {
        var column = into.Add(new Column { Gap = 10, Width = 150 }, "reward");
        column.AddLabel(TextStyle.Row with { Color = color }, term);
        var view = column.AddItemView(CellSize);
        view.SetButtonEnabled(false);
        return (column, view);
    }
}
