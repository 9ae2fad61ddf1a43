using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Game.Core;

namespace Borvane.Client.Shop;

/// <summary>A stall with two shelves, wide enough for all of its items.</summary>
public sealed class ShopCategoryEntryView : Component
{
    private const float ShelfHeight = 226;

    /// <summary>With these two widths the awning above has whole stripes.</summary>
    private const float Thing = 176;
    private const float Sides = 22;
    private const float Top = 118;

    private static readonly Plate Inside = new()
    {
        Color = Color.Hex(0x3A2A24).WithOpacity(0.94f), LowColor = Color.Hex(0x56382A).WithOpacity(0.96f), Rim = Palette.Ink, RimWidth = 3,
    };

    /// <summary>Neighbouring stalls have different colours.</summary>
    private static readonly Color[] Colors = [Awning.Heroes, Awning.Season, Awning.Quests, Awning.Inventory, Awning.Level];

    private readonly List<ShopItemEntryView> entries = [];
    private SceneComponentPool<ShopItemEntryView>? pool;

    public required Widget Stall { get; init; }

    public required Awning Canvas { get; init; }

    public required Label CategoryGroupText { get; init; }

    public required Widget ShopItemEntryContainer { get; init; }

    /// <summary>Selected first for keys and gamepad.</summary>
    public Button? FirstPurchaseButton => entries.Select(entry => entry.PurchaseButton).FirstOrDefault(button => button.IsInteractable);

    public static ShopCategoryEntryView AddTo(Widget into)
    {
        var stall = into.Add(new Stack { Height = Length.Fill }, "stall");
        stall.Add(new Stack { Width = Length.Fill, Height = Length.Fill, Padding = new(12, 12, 14, 0) }, "frame")
            .Add(new Stack { Width = Length.Fill, Height = Length.Fill, Skin = Inside });
        var shelves = stall.Add(new Shelves { Width = Length.Fill, Padding = new(Sides, 0), Anchor = At.Top, Offset = new(0, -Top) }, "shelves");
        var goods = shelves.Add(new Grid { Cell = new(Thing, ShelfHeight), Gap = 0, Width = Length.Fill }, "goods");
        var canvas = stall.Add(new Awning(default) { Width = Length.Fill, Height = 50, Anchor = At.Top });
        var name = stall.AddLabel(TextStyle.Head with { Size = 27 });
        name.Anchor = At.Top;
        name.Offset = new(0, -66);
        name.Padding = new(20, 0);
        return stall.Object.Add(new ShopCategoryEntryView { Stall = stall, Canvas = canvas, CategoryGroupText = name, ShopItemEntryContainer = goods });
    }

    /// <param name="place">Which stall it is, from the left.</param>
    public void UpdateView(ShopCategory category, int place, ItemData currency)
    {
        pool ??= new(_ => ShopItemEntryView.AddTo(ShopItemEntryContainer), ShopItemEntryContainer.Object);
        pool.Fit(entries, category.Entries.Count);
        for (var i = 0; i < entries.Count; i++)
            entries[i].UpdateView(category.Entries[i], currency);

        Canvas.Color = Colors[place % Colors.Length];
        CategoryGroupText.Text = category.Group.Name;
        Stall.Width = Math.Max(2, (entries.Count + 1) / 2) * Thing + Sides * 2;
    }

    /// <summary>Draws the boards on which things stand.</summary>
    private sealed class Shelves : Widget
    {
        private const float Board = 30;
        private const float Thickness = 130;

        protected override void Draw(ScreenText screen)
        {
            for (var shelf = 0; shelf < 2; shelf++)
            {
                var top = Area.High.Y - shelf * ShelfHeight - Thickness;
                Plate.Shelf.Draw(screen, new(new(Area.Low.X + 4, top - Board), new(Area.Size.X - 8, Board)));
            }
        }
    }
}
