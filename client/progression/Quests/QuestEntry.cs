using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Progression;

/// <summary>Builds an entry of the quest board: a pinned note with a quest, or a dashed frame if the entry is locked.</summary>
internal static class QuestEntry
{
    public const float Height = 97;

    private const float ButtonWidth = 116;

    private static readonly Color[] Pins = [Palette.Sky, Palette.Honey, Palette.Leaf, Palette.Tile];
    private static readonly float[] Turns = [0.3f, -0.2f, 0.35f, -0.35f, 0.2f];
    private static readonly Plate Faded = new() { Color = Color.Hex(0x2E2418).WithOpacity(0.42f), Corner = 8 };

    /// <param name="number">Decides how much the note is tilted, and the colour of its pin.</param>
    public static QuestEntryView AddTo(Widget into, int number)
    {
        var cell = into.Add(new Stack { Turn = Turns[number % Turns.Length] }, "quest");
        var paper = cell.Add(new Stack { Width = Length.Fill, Height = Length.Fill, Skin = Plate.Paper }, "paper");
        var note = paper.Add(new Row { Gap = 10, Width = Length.Fill, Height = Length.Fill, Padding = new(34, 16, 4, 6) }, "note");
        var words = note.Add(new Column { Gap = 7, Width = Length.Fill });
        var text = words.AddParagraph(TextStyle.Row.OnPaper);
        var progress = words.AddProgressBar(BarSkin.Teal, 24);
        var most = into.World.Assets.All<AbstractQuestScriptableObject>().Max(static quest => quest.Rewards.Count);
        CurrencyQuantityUi[] rewards = [.. Enumerable.Range(0, most).Select(_ => AddReward(note))];
        var season = AddReward(note);
        var end = note.Add(new Stack { Width = ButtonWidth, Height = Length.Fill }, "end");
        var claim = end.AddButton(Paint.Leaf, ScriptTerms.btn_claim);
        (claim.Width, claim.Height) = (Length.Fill, 58);
        var claimed = paper.Add(new Stack { Width = Length.Fill, Height = Length.Fill, Skin = Faded }, "claimed");
        claimed.AddIcon(Icons.Check, 54, Palette.Leaf).Anchor = At.Right;
        claimed.Padding = new(0, 16 + (ButtonWidth - 54) / 2, 0, 0);
        paper.Add(new Pin { Color = Pins[number % Pins.Length], Width = 17, Height = 17, Anchor = At.TopLeft, Offset = new(10, -9) });
        var (gap, heroes) = AddGap(cell);
        return cell.Object.Add(new QuestEntryView
        {
            EntryText = text,
            EntryProgressBar = progress,
            ActionButton = claim,
            UnlockedQuest = paper,
            LockedQuest = gap,
            HeroProgressBarView = heroes,
            ClaimedOverlay = claimed,
            DefaultRewards = rewards,
            SeasonReward = season,
        });
    }

    private static CurrencyQuantityUi AddReward(Row note) =>
        note.Add(new Column { Width = 56 }, "reward").AddCurrencyQuantity(52, TextStyle.Row.OnPaper with { Size = 20 });

    private static (Widget Gap, ProgressBarView Heroes) AddGap(Widget cell)
    {
        var gap = cell.Add(new Dashes { Width = Length.Fill, Height = Length.Fill }, "locked");
        var row = gap.Add(new Row { Gap = 16, Width = Length.Fill, Padding = new(22, 20, 0, 0) });
        row.AddIcon(Icons.Lock, 50, Color.Hex(0xE9C49A)).RimWidth = 0;
        var words = row.Add(new Column { Gap = 7, Width = Length.Fill });
        words.AddParagraph(TextStyle.Row, ScriptTerms.quest_locked_collect_more_heroes);
        var heroes = words.AddProgressBar(BarSkin.Honey, 24);
        row.Add(new Picture { Shown = ItemPictures.Sign("heroes"), Width = 76, Height = 76 });
        return (gap, heroes);
    }

    /// <summary>The pin of a note.</summary>
    private sealed class Pin : Widget
    {
        public required Color Color { get; init; }

        protected override void Draw(ScreenText screen)
        {
            screen.Disc(Area.Middle + new Vector2(2, -3), Area.Size.Y, Palette.Shadow.WithOpacity(0.3f));
            screen.Disc(Area.Middle, Area.Size.Y, Color.Shade(1.25f), Palette.Ink, 2, Color);
        }
    }

    /// <summary>A dashed frame where a note could hang.</summary>
    private sealed class Dashes : Widget
    {
        private const float Dash = 9;
        private const float Thickness = 3;

        private static readonly Color Chalk = Color.Hex(0xD9A873).WithOpacity(0.56f);

        protected override void Draw(ScreenText screen)
        {
            for (var axis = 0; axis < 2; axis++)
            {
                var size = new Vector2(Thickness);
                size[axis] = Dash;
                var count = (int)(Area.Size[axis] / (Dash * 1.6f));
                for (var i = 0; i < count; i++)
                {
                    var place = Area.Low;
                    place[axis] += (i + 0.5f) * Area.Size[axis] / count;
                    screen.Box(place, size, 1, Chalk);
                    place[1 - axis] += Area.Size[1 - axis];
                    screen.Box(place, size, 1, Chalk);
                }
            }
        }
    }
}
