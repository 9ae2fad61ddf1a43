using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;

namespace Borvane.Client.Progression;

/// <summary>
/// A level as a wooden step with its reward on it. The height of a step depends on its place on the screen, not on its level, so
/// the stairs stay inside the window however far the player scrolls.
/// </summary>
internal sealed class LevelStep : Widget
{
    public new const float Width = 181;

    private const float Lowest = 146;
    private const float Rise = 231;
    private const float FullWidth = 1280;
    private const float RewardSize = 160;

    private static readonly Plate Cleared = Disc(0xB8E6FF, 0x3FA6F5);
    private static readonly Plate Ahead = Disc(0x56658F, 0x3B4870);

    private Widget[] asHigh = [];
    private Widget[] onTop = [];

    public static PlayerProgressionEntryView AddTo(Widget into)
    {
        var cell = into.Add(new LevelStep(), "level");
        var wood = cell.Add(new LevelWood { Width = Length.Fill, Anchor = At.Bottom });
        var content = cell.AddLayer("content");
        var about = content.Add(new Stack { Width = Length.Fill, Padding = new(10, 10, 0, 0), Anchor = At.Bottom }, "about");
        var progress = about.AddProgressBar(BarSkin.Sky, 15, completed: BarSkin.Sky);
        progress.ProgressBarInProgress.Anchor = At.Top;
        progress.ProgressBarInProgress.Offset = new(0, -8);
        var disc = about.Add(new Stack { Width = 62, Height = 62, Anchor = At.Top, Offset = new(0, -44) }, "rank");
        var number = disc.AddLabel(TextStyle.Head with { Size = 32 });
        var xp = about.AddLabel(TextStyle.Small);
        xp.Anchor = At.Top;
        xp.Offset = new(0, -110);
        var place = content.Add(new Stack { Anchor = At.Bottom });
        var reward = place.AddPathReward(RewardSize, isBare: true);
        var end = AddEnd(cell);
        cell.asHigh = [wood, about];
        cell.onTop = [place, end];
        return cell.Object.Add(new PlayerProgressionEntryView
        {
            EntryProgressBar = progress,
            ActionButton = reward.Cell.Button,
            LevelBackground = disc,
            LevelClearedIcon = Cleared,
            LevelLockedIcon = Ahead,
            LevelText = number,
            RewardItemViews = [reward],
            RewardObject = content,
            EndOfPathMessageObject = end,
            XpRequired = xp,
            Step = wood,
        });
    }

    protected override void Spread(int axis)
    {
        // Widths are laid out first. The heights depend on where the step then is.
        if (axis == 0)
        {
            var height = Lowest + Rise * Area.Low.X / MathF.Max(FullWidth, World.View.Screen.Size.X);
            foreach (var widget in asHigh)
                widget.Height = height;

            foreach (var widget in onTop)
                widget.Offset = new(0, height - 10);
        }

        base.Spread(axis);
    }

    private static Widget AddEnd(Widget cell)
    {
        var end = cell.Add(new Column { Gap = 8, Width = Length.Fill, Padding = 12, Skin = Plate.Glass, Anchor = At.Bottom }, "end");
        end.Add(new Picture { Shown = ItemPictures.Sign("trophy"), Width = 84, Height = 84 });
        end.AddParagraph(TextStyle.Note, ScriptTerms.player_progression_more_rewards_soon).Align = TextAlign.Center;
        return end;
    }

    private static Plate Disc(uint color, uint low) => new()
    {
        Color = Color.Hex(color), LowColor = Color.Hex(low), Rim = Palette.Ink, RimWidth = 4, Corner = 31,
    };
}
