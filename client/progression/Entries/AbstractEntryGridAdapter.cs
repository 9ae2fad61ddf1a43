using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Progression;

/// <summary>
/// Shows the entries of a screen in a list of any length, and brings the player to the one that matters. It stands on the widget
/// that the list fills.
/// </summary>
/// <typeparam name="T">The screen.</typeparam>
/// <typeparam name="U">What shows an entry.</typeparam>
/// <typeparam name="R">The entries.</typeparam>
public abstract class AbstractEntryGridAdapter<T, U, R> : Component
    where T : class, IEntryGridAdapterModel<R>
    where U : AbstractEntryView<R>
    where R : IEntryViewModel
{
    private readonly CompositeDisposable initDisposables = [];
    private ReactiveViewModelProvider<T>? provider;
    private ItemList<Widget> list = null!;

    /// <summary>Where keys and gamepad are to go as soon as they can. By its place, as entries are used again for others.</summary>
    private int awaited = -1;

    /// <summary>Where they were.</summary>
    private int last = -1;

    /// <summary>Where the focused entry comes to stand, as a part of what is seen.</summary>
    public float ScrollToOffset { get; init; }

    protected T Model => (provider ??= Object.GetInParents<ReactiveViewModelProvider<T>>()!).ViewModel;

    /// <summary>Across the list 0 means all the room there is.</summary>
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

    /// <summary>The cell of an entry that was scrolled to is there a frame later. A box over the screen keeps the keys.</summary>
    protected override void Update()
    {
        if (awaited < 0 || Object.GetInParents<WidgetGroup>() is { IsInteractable: false } || list.Find(awaited) is not { } cell)
            return;

        awaited = -1;
        ViewOf(cell).Select();
    }

    protected override void Destroyed() => initDisposables.Dispose();

    /// <summary>Shows all entries anew. Where there are as many as before the player stays where he is.</summary>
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

    /// <summary>Whoever was away to look at a reward goes on where he was.</summary>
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
