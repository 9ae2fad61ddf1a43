namespace Borvane.Client.Ui;

/// <summary>A screen that can be left by going back.</summary>
public abstract class PanelViewModel : IActivatableViewModel
{
    protected PanelViewModel(Navigator navigator) => this.WhenActivated((CompositeDisposable group) =>
    {
        Close = new ReactiveCommand().AddTo(group);
        Close.Subscribe(_ => navigator.NavigateBack()).AddTo(group);

        // Saved now, so that a crash doesn't lose what the player has chosen or looked at here.
        group.Add(Disposable.Create(World.Current.Settings.Save));
    });

    public ViewModelActivator Activator { get; } = new();

    /// <summary>A new one each time the screen is shown.</summary>
    public ReactiveCommand? Close { get; private set; }
}

/// <summary>Shows a panel, with a button that closes it. The keys that cancel do the same.</summary>
public abstract class PanelView<T> : SelectableView<T, ReactiveViewModelProvider<T>>, ICancellable
    where T : PanelViewModel
{
    public IButton? CloseButton { get; init; }

    public bool Cancel() => IsInteractable && CloseButton is { IsInteractable: true } && ViewModel?.Close?.Execute() == true;

    protected override void Created()
    {
        base.Created();
        WhenActivated((panel, group) =>
        {
            if (CloseButton is not null)
                panel.Close!.BindTo(CloseButton).AddTo(group);
        });
    }
}
