namespace Borvane.Client.Progression;

/// <summary>An entry of a list: its text, its progress and its action. It can be reused for something else.</summary>
public abstract class IEntryViewModel
{
    private readonly ReactiveProperty<float> currentProgress = new();
    private readonly ReactiveProperty<float> requirement = new();
    private readonly ReactiveProperty<bool> canClick = new();

    public ScreenPicture? Icon { get; private set; }

    public string? EntryText { get; private set; }

    /// <summary>A fraction, or an amount if there is a requirement.</summary>
    public IReadOnlyReactiveProperty<float> CurrentProgress => currentProgress;

    public IReadOnlyReactiveProperty<float> Requirement => requirement;

    public IReadOnlyReactiveProperty<bool> CanClick => canClick;

    /// <summary>Null before <see cref="Init"/>.</summary>
    public AsyncReactiveCommand? ClickCommand { get; private set; }

    /// <summary>Executed when keys, gamepad or a press select the entry.</summary>
    public ReactiveCommand SelectCommand { get; } = new();

    /// <summary>Prepares the entry for use or reuse, with a new click command.</summary>
    public virtual void Init()
    {
        ClickCommand?.Dispose();
        ClickCommand = new(canClick);
    }

    public IDisposable SetOnSelected(Action<IEntryViewModel> onSelected) => SelectCommand.Subscribe(this, _ => onSelected(this));

    /// <summary>Sets what a click does. Other clicks are ignored until the stream ends.</summary>
    public IDisposable SetOnClicked(Func<IObservable<Unit>> asyncAction) => ClickCommand!.Subscribe(asyncAction);

    public void SetIcon(ScreenPicture? icon) => Icon = icon;

    public void SetEntryText(string? text) => EntryText = text;

    public void UpdateCanClick(bool value) => canClick.SetValueAndForceNotify(value);

    protected void SetCurrentProgress(float progress) => currentProgress.Value = progress;

    protected void SetRequirement(float amount) => requirement.Value = amount;
}
