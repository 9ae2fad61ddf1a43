using Borvane.Client.Progression;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Season;

/// <summary>
/// Builds a level of the season: the free reward above its number, the premium one below. Vertical positions are measured from
/// the top of the window.
/// </summary>
internal static class SeasonPassLevel
{
    public const float Width = 136;

    /// <summary>The width of the entry after the last level.</summary>
    public const float FinalWidth = 264;

    /// <summary>Where the list begins.</summary>
    public const float Top = 146;

    private const float FreeTop = 154;
    private const float LineTop = 344;
    private const float PremiumTop = 418;
    private const float CatchUpTop = 628;
    private const float Reward = 112;
    private const float Disc = 60;

    private static readonly Plate Cleared = Round(0x8FF0E4, 0x2FC0B6);
    private static readonly Plate Ahead = Round(0x56658F, 0x3B4870);
    private static readonly Plate Backdrop = new()
    {
        Color = Color.Hex(0x54D5CC).WithOpacity(0.5f), LowColor = Palette.Honey.WithOpacity(0.5f), Rim = Palette.Ink, RimWidth = 3, Corner = 22,
    };

    public static SeasonPassEntryView AddTo(Widget into)
    {
        var cell = into.Add(new Stack { Width = Width }, "level");
        var level = cell.AddLayer("content");
        var progress = level.AddProgressBar(BarSkin.Rail, 24, completed: BarSkin.Rail);
        var bar = progress.ProgressBarInProgress;

        // The bar leads from the previous level's number to this one.
        bar.Width = Width - Disc + 7;
        bar.Anchor = At.Top;
        bar.Offset = new(-Width / 2, Top - LineTop - (Disc - 24) / 2);
        var free = Hang(level.AddPathReward(Reward), FreeTop);
        var disc = level.Add(new Stack { Width = Disc, Height = Disc, Anchor = At.Top, Offset = new(0, Top - LineTop) }, "rank");
        var number = disc.AddLabel(TextStyle.Head with { Size = 30 });
        var premium = Hang(level.AddPathReward(Reward), PremiumTop);
        var (catchUp, cost) = AddCatchUp(level);
        var (final, place, hero, name, button) = AddFinal(cell);
        return cell.Object.Add(new SeasonPassEntryView
        {
            EntryProgressBar = progress,
            ActionButton = free.Cell.Button,
            LevelBackground = disc,
            LevelClearedIcon = Cleared,
            LevelLockedIcon = Ahead,
            LevelText = number,
            MaxLevelProgressBarColor = BarSkin.Rail,
            RewardItemViews = [free, premium],
            CatchUpButton = catchUp,
            CatchUpCostText = cost,
            LevelContent = level,
            FinalContent = final,
            FinalEntrySeasonHeroPlace = place,
            FinalEntrySeasonHero = hero,
            FinalEntrySeasonHeroName = name,
            FinalEntrySeasonHeroButton = button,
        });
    }

    private static PathRewardItemView Hang(PathRewardItemView reward, float top)
    {
        var place = reward.Cell.Button.Outside ?? reward.Object.Parent!.Get<Widget>()!;
        place.Anchor = At.Top;
        place.Offset = new(0, Top - top);
        return reward;
    }

    private static (Button Button, Label Cost) AddCatchUp(Widget level)
    {
        var button = level.AddBlock(Paint.Slate, ButtonSize.Normal);
        button.Width = Width - 8;
        button.Height = 60;
        button.Padding = new(6, 6, 0, 4);
        button.Anchor = At.Top;
        button.Offset = new(0, Top - CatchUpTop);
        button.Add(new Pointer { Anchor = At.Top });
        var price = button.Add(new Row { Gap = 4 });
        price.Add(new Picture { Shown = ItemPictures.Find(level.World.Assets.Get<ItemData>("currency_hard")), Width = 36, Height = 36 });
        return (button, price.AddLabel(TextStyle.Caption with { Size = 22 }));
    }

    private static (Widget Final, Widget Place, Picture Hero, Label Name, Button Button) AddFinal(Widget cell)
    {
        var final = cell.Add(new Stack { Width = FinalWidth, Height = 452, Padding = 12, Skin = Backdrop }, "end");
        final.Anchor = At.TopLeft;
        final.Offset = new(8, Top - FreeTop - 4);
        var place = final.AddLayer("hero");
        var hero = place.Add(new Picture { Width = Length.Fill, Height = 318, Anchor = At.Top });
        var words = place.Add(new Column { Gap = 6, Width = Length.Fill, Anchor = At.Bottom });
        words.AddLabel(TextStyle.Text with { RimWidth = 2 }, ScriptTerms.season_pass_exclusive_hero);
        var name = words.AddLabel(TextStyle.Head);
        var button = words.AddButton(Paint.Leaf, ScriptTerms.season_pass_buy_premium, size: ButtonSize.Small);
        return (final, place, hero, name, button);
    }

    /// <summary>An arrow that points from a button to the level above it.</summary>
    private sealed class Pointer : Widget
    {
        private const float Size = 52;

        protected override void Draw(ScreenText screen) => screen.Add(new(ScreenItemKind.Text, Area.Middle - new Vector2(0, Size * 0.32f), new(Size))
        {
            Text = Icons.ArrowDropUp, Color = Palette.Slate, RimWidth = 4, Align = TextAlign.Center,
        });
    }

    private static Plate Round(uint color, uint low) => new()
    {
        Color = Color.Hex(color), LowColor = Color.Hex(low), Rim = Palette.Ink, RimWidth = 4, Corner = Disc / 2,
    };
}
