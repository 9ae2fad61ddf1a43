using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Progression;

/// <summary>
/// Shows the entries of a screen in a list of any length, scrolls to the focused one and selects it. A component of the widget
/// that the list fills.
/// </summary>
/// <typeparam name="T">The screen.</typeparam>
/// <typeparam name="U">The view of an entry.</typeparam>
/// <typeparam name="R">The entries.</typeparam>
public abstract class AbstractEntryGridAdapter<T, U, R> : Component
    where T : class, IEntryGridAdapterModel<R>
    where U : AbstractEntryView<R>
    where R : IEntryViewModel
{
    private readonly CompositeDisposable initDisposables = [];
    private ReactiveViewModelProvider<T>? provider;
    private ItemList<Widget> list = null!;

    /// <summary>
    /// The index of the entry to select as soon as its cell exists, or -1. An index, as the entry objects are reused.
    /// </summary>
    private int awaited = -1;

    /// <summary>The index of the entry that was selected last, or -1.</summary>
    private int last = -1;

    /// <summary>Where the focused entry is after scrolling, as a fraction of the visible part.</summary>
    public float ScrollToOffset { get; init; }

    protected T Model => (provider ??= Object.GetInParents<ReactiveViewModelProvider<T>>()!).ViewModel;

    /// <summary>0 across the list's direction makes the cells fill it.</summary>
    protected abstract Vector2 CellSize { get; }

    protected virtual float Gap => 0;

    protected virtual Edges Padding => default;

    protected virtual bool IsHorizontal => false;

    /// <summary>How many of the entries are shown.</summary>
    protected virtual int Count => Model.PanelEntries.Value.Count;

    protected abstract U Make(Widget into);

    protected override void Created() => list = Object.Get<Widget>()!.Add(new ItemList<Widget>
    {
        Width = Length.Fill,
        Height = Length.Fill,
        Padding = Padding,
        Cell = CellSize,
        Gap = Gap,
        IsHorizontal = IsHorizontal,
        Skin = ScrollSkin.Plain,
        Make = into => Make(into).Object.Get<Widget>()!,
        Show = Show,
        Leave = cell => ViewOf(cell).Disposables.Clear(),
    });

    protected override void Started() => Model.IsActivated.Listen(this, isActivated =>
    {
        initDisposables.Clear();
        awaited = -1;
        if (!isActivated)
            return;

        var isReturning = true;
        Model.PanelEntries.Listen(this, initDisposables, entries =>
        {
            Reset();
            FocusOn(Model.FocusedCell.Value);
            if (entries.Count == 0)
                return;

            if (isReturning && Model.FocusedEntry.Value is null)
                ReturnTo(last);

            isReturning = false;
        });
        Model.FocusedCell.Skip(1).Listen(this, initDisposables, FocusOn);
        Model.FocusedEntry.WhereNotNull().Listen(this, initDisposables, entry => awaited = IndexOf(entry));
    });

    /// <summary>
    /// Selects the awaited entry. Its cell exists one frame after scrolling to it. A popup over the screen keeps the selection.
    /// </summary>
    protected override void Update()
    {
        if (awaited < 0 || Object.GetInParents<WidgetGroup>() is { IsInteractable: false } || list.Find(awaited) is not { } cell)
            return;

        awaited = -1;
        ViewOf(cell).Select();
    }

    protected override void Destroyed() => initDisposables.Dispose();

    /// <summary>Shows all entries again. If there are as many as before, the list doesn't scroll.</summary>
    protected void Reset()
    {
        if (list.Count != Count)
        {
            list.Reset(Count);
            return;
        }

        for (var i = 0; i < Count; i++)
        {
            if (list.Find(i) is { } cell)
                Show(cell, i);
        }
    }

    private static U ViewOf(Widget cell) => cell.Object.Get<U>()!;

    private void FocusOn(int cell)
    {
        if (cell >= 0 && cell < Count)
            list.ScrollTo(cell, ScrollToOffset);
    }

    /// <summary>
    /// Scrolls to the entry that was selected before the player left the screen, for example to look at a reward, and selects it.
    /// </summary>
    private void ReturnTo(int cell)
    {
        if (cell < 0 || cell >= Count)
            return;

        FocusOn(cell);
        awaited = cell;
    }

    private void Show(Widget cell, int index)
    {
        var view = ViewOf(cell);
        var entry = Model.PanelEntries.Value[index];
        view.UpdateView(entry);
        entry.SetOnSelected(_ => last = index).AddTo(view.Disposables);
    }

    private int IndexOf(R entry)
    {
        var entries = Model.PanelEntries.Value;
        for (var i = 0; i < entries.Count; i++)
        {
            if (entries[i] == entry)
                return i;
        }

        return -1;
    }
}
