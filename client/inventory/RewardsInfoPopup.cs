using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Inventory;

/// <summary>Shows what a crate may contain.</summary>
public sealed class RewardsInfoView : StaticSelectableView<RewardsInfoViewModel>, ICancellable
{
    private readonly List<DropSlotView> dropSlotViews = [];
    private SceneComponentPool<DropSlotView>? dropSlotViewPool;

    public required Button CloseButton { get; init; }

    public required Label ItemNameText { get; init; }

    public required Scroll ScrollRect { get; init; }

    public required Widget DropSlotViewParent { get; init; }

    public bool Cancel() => IsInteractable && ViewModel?.CloseCommand.Execute() == true;

    protected override void Created()
    {
        base.Created();
        dropSlotViewPool = new(_ => DropSlotView.AddTo(DropSlotViewParent), DropSlotViewParent.Object);
        WhenActivated((popup, group) =>
        {
            popup.CloseCommand.BindTo(CloseButton).AddTo(group);
            popup.BluePrintData.WhereNotNull().Listen(this, group, crate =>
            {
                ItemNameText.Term = crate.NameLocalizationKey;
                if (ServiceLocator.Resolve<IItemRarityClientRepository>().TryGetValue(crate.Rarity, out var rarity))
                    ItemNameText.Color = rarity.TextColor;
            });
            popup.SupplyCrateOutcomes.Listen(this, group, ShowDraws);
        });
    }

    /// <summary>The list has no controls to select, so keys and gamepad scroll it.</summary>
    protected override void Update()
    {
        const float speed = 700;
        if (IsInteractable && World.Selection.Keys is { } keys && MathF.Abs(keys.Direction.Y) > 0.5f)
            ScrollRect.Place -= MathF.Sign(keys.Direction.Y) * speed * World.Clock.Delta;
    }

    private void ShowDraws(IReadOnlyList<IReadOnlyList<InventoryItemViewModel>> draws)
    {
        dropSlotViews.ForEach(dropSlotViewPool!.Release);
        dropSlotViews.Clear();
        ScrollRect.Fraction = 1;
        var row = 0;
        for (var i = 0; i < draws.Count; i++)
        {
            var view = dropSlotViewPool.Get();
            view.SetSlotData(i, row, draws[i]);
            view.Object.MoveAmongSiblings(DropSlotViewParent.Object.Children.Count - 1);
            dropSlotViews.Add(view);
            row += draws[i].Count;
        }
    }
}

/// <summary>Shows one draw from a crate, with its possible results.</summary>
public sealed class DropSlotView : Component
{
    private readonly List<DropItemChanceView> dropItemChanceViews = [];
    private SceneComponentPool<DropItemChanceView>? dropItemChancePool;

    public required Label SlotText { get; init; }

    public required Widget Rows { get; init; }

    public static DropSlotView AddTo(Widget into)
    {
        var column = into.Add(new Column { Width = Length.Fill, Gap = 6 }, "draw");
        var text = column.AddLabel(TextStyle.Row.OnPaper);
        return column.Object.Add(new DropSlotView { SlotText = text, Rows = column.Add(new Column { Width = Length.Fill }) });
    }

    /// <param name="entryIndex">The number of rows above it.</param>
    public void SetSlotData(int slotIndex, int entryIndex, IReadOnlyList<InventoryItemViewModel> cells)
    {
        Release();
        dropItemChancePool ??= new(_ => DropItemChanceView.AddTo(Rows), Rows.Object);
        for (var i = 0; i < cells.Count; i++)
        {
            var row = dropItemChancePool.Get();
            row.Object.MoveAmongSiblings(Rows.Object.Children.Count - 1);
            row.UpdateView(cells[i], showBg: (entryIndex + i) % 2 == 0);
            dropItemChanceViews.Add(row);
        }

        SlotText.Text = $"{ScriptLocalization.ui_reward_info_drop} {slotIndex + 1}";
    }

    protected override void Disabled() => Release();

    private void Release()
    {
        foreach (var row in dropItemChanceViews)
            dropItemChancePool!.Release(row);

        dropItemChanceViews.Clear();
    }
}

/// <summary>Shows an item and its probability.</summary>
public sealed class DropItemChanceView : Component
{
    private static readonly Plate Stripe = new() { Color = Palette.Ink.WithOpacity(0.08f), Corner = 8 };

    public required Picture Icon { get; init; }

    public required Widget Background { get; init; }

    public required Label ItemNameText { get; init; }

    public required Label PercentageChance { get; init; }

    public static DropItemChanceView AddTo(Widget into)
    {
        var row = into.Add(new Row { Width = Length.Fill, Height = 46, Gap = 12, Padding = new(14, 0) }, "chance");
        var icon = row.Add(new Picture { Width = 42, Height = 42 });
        var name = row.AddLabel(TextStyle.Text.OnPaper);
        name.Width = Length.Fill;
        return row.Object.Add(new DropItemChanceView { Icon = icon, Background = row, ItemNameText = name, PercentageChance = row.AddLabel(TextStyle.Text.OnPaper) });
    }

    public void UpdateView(InventoryItemViewModel cell, bool showBg)
    {
        Icon.Shown = cell.Icon;
        Background.Skin = showBg ? Stripe : null;
        ItemNameText.Term = cell.ItemData!.NameLocalizationKey;
        PercentageChance.Text = cell.GetQuantityText();
    }
}

/// <summary>Builds the popup that lists what a crate may contain.</summary>
internal static class RewardsInfoPopup
{
    private const float ListHeight = 400;

    public static RewardsInfoPopupViewModelProvider AddTo(Widget popups)
    {
        var place = popups.AddLayer("crate contents");
        var box = Box.Open(place, Awning.Inventory, canClose: true);
        var name = GenericPopup.AddLine(box, TextStyle.BoxTitle);
        var paper = box.Content.Add(new Stack { Width = Length.Fill, Height = ListHeight, Padding = 14, Skin = Plate.Paper });
        var scroll = paper.Add(new Scroll { Width = Length.Fill, Height = Length.Fill, Skin = ScrollSkin.Plain });
        var draws = scroll.Add(new Column { Width = Length.Fill, Gap = 14, Padding = new(6, 4) });
        var view = box.Object.Add(new RewardsInfoView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            DefaultControl = box.Close!,
            CloseButton = box.Close!,
            ItemNameText = name,
            ScrollRect = scroll,
            DropSlotViewParent = draws,
            AutoRecoverSelection = true,
        });
        return place.Object.Add(new RewardsInfoPopupViewModelProvider { PopUpRoute = box.AddRoute(place, view) });
    }
}
