namespace Borvane.Client.Progression;

/// <summary>Shows an entry, and later another one. It stands on the widget that the list places.</summary>
public abstract class AbstractEntryView<T> : Component
    where T : IEntryViewModel
{
    public Picture? Icon { get; init; }

    public Label? EntryText { get; init; }

    public required ProgressBarView EntryProgressBar { get; init; }

    /// <summary>Where keys and gamepad go when they are to go to the entry.</summary>
    public required Button ActionButton { get; init; }

    public T? ViewModel { get; private set; }

    /// <summary>Ends when the view shows another entry, or none.</summary>
    public CompositeDisposable Disposables { get; } = [];

    /// <summary>Whoever derives from it calls this first.</summary>
    public virtual void UpdateView(T viewModel)
    {
        Disposables.Clear();
        ViewModel = viewModel;
        UpdateIconAndText();
        ActionButton.GotSelected.Listen(this, Disposables, _ => viewModel.SelectCommand.Execute());
    }

    /// <summary>Where nothing can be done keys and gamepad stay away.</summary>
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
