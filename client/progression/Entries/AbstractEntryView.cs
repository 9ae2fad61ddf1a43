namespace Borvane.Client.Progression;

/// <summary>Shows an entry, and is reused for others. A component of the widget that the list places.</summary>
public abstract class AbstractEntryView<T> : Component
    where T : IEntryViewModel
{
    public Picture? Icon { get; init; }

    public Label? EntryText { get; init; }

    public required ProgressBarView EntryProgressBar { get; init; }

    /// <summary>The control to select for keys and gamepad when the entry is selected.</summary>
    public required Button ActionButton { get; init; }

    public T? ViewModel { get; private set; }

    /// <summary>Cleared when the view shows another entry, or none.</summary>
    public CompositeDisposable Disposables { get; } = [];

    /// <summary>Overrides have to call this first.</summary>
    public virtual void UpdateView(T viewModel)
    {
        Disposables.Clear();
        ViewModel = viewModel;
        UpdateIconAndText();
        ActionButton.GotSelected.Listen(this, Disposables, _ => viewModel.SelectCommand.Execute());
    }

    /// <summary>Selects the entry's button, if that can be used.</summary>
    public void Select()
    {
        if (!World.Selection.IsChanging && ActionButton.Reacts)
            World.Selection.Select(ActionButton.Object);
    }

    protected void UpdateIconAndText()
    {
        Icon?.Shown = ViewModel!.Icon;
        EntryText?.Text = ViewModel!.EntryText ?? "";
    }

    protected void UpdateProgress(string progressText, float fillAmount) => EntryProgressBar.UpdateProgress(progressText, fillAmount);

    protected override void Destroyed() => Disposables.Dispose();
}
