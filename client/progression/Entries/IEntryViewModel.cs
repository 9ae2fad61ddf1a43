namespace Borvane.Client.Progression;

/// <summary>An entry of a list: what it says, how far it is, and what it does. It can be used for one thing after the other.</summary>
public abstract class IEntryViewModel
{
    private readonly ReactiveProperty<float> currentProgress = new();
    private readonly ReactiveProperty<float> requirement = new();
    private readonly ReactiveProperty<bool> canClick = new();

    public ScreenPicture? Icon { get; private set; }

    public string? EntryText { get; private set; }

    /// <summary>A part of the whole, or an amount where there is a requirement.</summary>
    public IReadOnlyReactiveProperty<float> CurrentProgress => currentProgress;

    public IReadOnlyReactiveProperty<float> Requirement => requirement;

    public IReadOnlyReactiveProperty<bool> CanClick => canClick;

    /// <summary>None before <see cref="Init"/>.</summary>
    public AsyncReactiveCommand? ClickCommand { get; private set; }

    /// <summary>Keys, gamepad or a press have come to it.</summary>
    public ReactiveCommand SelectCommand { get; } = new();

    /// <summary>Begins anew, with a command that nobody listens to yet.</summary>
    public virtual void Init()
    {
        ClickCommand?.Dispose();
        ClickCommand = new(canClick);
    }

    public IDisposable SetOnSelected(Action<IEntryViewModel> onSelected) => SelectCommand.Subscribe(this, _ => onSelected(this));

    /// <summary>It takes no other click until the stream ends.</summary>
    public IDisposable SetOnClicked(Func<IObservable<Unit>> asyncAction) => ClickCommand!.Subscribe(asyncAction);

    public void SetIcon(ScreenPicture? icon) => Icon = icon;

    public void SetEntryText(string? text) => EntryText = text;

    public void UpdateCanClick(bool value) => canClick.SetValueAndForceNotify(value);

    protected void SetCurrentProgress(float progress) => currentProgress.Value = progress;

    protected void SetRequirement(float amount) => requirement.Value = amount;
}
