using Borvane.Client.Ui;
using Borvane.Game.Abilities;

namespace Borvane.Client.Inventory;

/// <summary>A screen with many items, of which one is selected.</summary>
public interface IInventoryGridAdapterModel
{
    IReadOnlyReactiveProperty<bool> IsActivated { get; }

    /// <summary>May be a new property each time the screen is shown, like the next one.</summary>
    IReadOnlyReactiveProperty<IReadOnlyList<InventoryItemViewModel>> TabItems { get; }

    IReadOnlyReactiveProperty<InventoryItemViewModel?> SelectedInventoryItem { get; }
}

/// <summary>Shows the items of a screen in a grid of any length. A component of the widget that the grid fills.</summary>
public abstract class AbstractInventoryGridAdapter<T> : Component
    where T : class, IInventoryGridAdapterModel
{
    private readonly CompositeDisposable initDisposables = [];
    private readonly List<InventoryItemView> shown = [];
    private ItemList<Button> grid = null!;

    /// <summary>Whether the selected item's cell still has to be selected for keys and gamepad.</summary>
    public bool IsAwaited { get; private set; }

    /// <summary>The provider of the screen's view model. Looked for above the grid when none is given.</summary>
    public ReactiveViewModelProvider<T>? InventoryViewModelProvider { get; set; }

    protected abstract Vector2 CellSize { get; }

    protected virtual float Gap => 22;

    /// <summary>Whether the grid has a plate as its background.</summary>
    protected virtual bool HasPlate => true;

    /// <summary>Selects the cell of the selected item for keys and gamepad, if it is shown.</summary>
    public void SelectShown()
    {
        foreach (var view in shown)
            MarkSelected(view, isMoving: true);
    }

    private T Model => (InventoryViewModelProvider ??= Object.GetInParents<ReactiveViewModelProvider<T>>()!).ViewModel;

    protected abstract InventoryItemView Make(Widget into);

    protected override void Created() => grid = Object.Get<Widget>()!.Add(new ItemList<Button>
    {
        Width = Length.Fill,
        Height = Length.Fill,
        Padding = HasPlate ? 18 : new Edges(0, 10),
        Cell = CellSize,
        Gap = Gap,
        Skin = HasPlate ? Ui.Look.ScrollSkin.Glass : Ui.Look.ScrollSkin.Plain,
        Make = into =>
        {
            var made = Make(into);
            made.SetButtonEnabled(false);
            return made.Cell.Button;
        },
        Show = Show,
        Leave = Leave,
    });

    protected override void Started() => Model.IsActivated.Listen(this, isActivated =>
    {
        initDisposables.Clear();
        if (!isActivated)
            return;

        Model.TabItems.Listen(this, initDisposables, items => grid.Renew(items.Count));
        Model.SelectedInventoryItem.Listen(this, initDisposables, selected =>
        {
            IsAwaited = true;
            if (Model.TabItems.Value.FindIndex(item => item == selected) is >= 0 and var place && grid.Find(place) is null)
                grid.Reveal(place);

            SelectShown();
        });
    });

    protected override void Destroyed() => initDisposables.Dispose();

    private static InventoryItemView ViewOf(Button button) => button.Object.Get<InventoryItemView>()!;

    private void Show(Button button, int index)
    {
        var view = ViewOf(button);
        shown.Add(view);
        view.UpdateView(Model.TabItems.Value[index]);
        view.SetButtonEnabled(true);
        view.SetStatusIconEnabled(true);
        view.SetRedDotNotificationEnabled(true);
        view.SetLevelEnabled(true);
        view.SetShowUpgrade(true);
        view.SetBoostEnabled(false);

        // An item that is scrolled back into view must not take the selection from another control.
        MarkSelected(view, isMoving: IsAwaited || World.Selection.Selected is null);
    }

    private void Leave(Button button)
    {
        var view = ViewOf(button);
        shown.Remove(view);
        view.SetButtonEnabled(false);
    }

    private void MarkSelected(InventoryItemView view, bool isMoving)
    {
        var isSelected = Model.SelectedInventoryItem.Value is { } selected && view.InventoryItemViewModel == selected;
        view.SetSelected(isSelected);
        if (!isSelected || !isMoving)
            return;

        // The cell can't be selected while a popup is over the screen.
        IsAwaited = !view.Cell.Button.Reacts;
        if (!IsAwaited && !World.Selection.IsChanging)
            World.Selection.Select(view.Cell.Button.Object);
    }
}
