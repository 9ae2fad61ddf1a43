using Borvane.Client.Ui;

namespace Borvane.Client.Match.Hud;

/// <summary>Tells the player to reload, with the key for it, and shows the progress of a reload.</summary>
public sealed class ReloadView : ReactiveView<ReloadAlertViewModel>
{
    private const float ShowSeconds = 0.22f;
    private const float BreathSeconds = 0.9f;

    private static readonly Timeline ReloadShow = new Timeline(ShowSeconds)
        .Move<Widget>("alert", 0, ShowSeconds, (alert, part) => alert.Scale = part, Ease.Overshoot);

    private static readonly Timeline ReloadIdle = new Timeline(BreathSeconds)
        .Move<Widget>("alert", 0, BreathSeconds, (alert, part) => alert.Scale = 1 + 0.05f * MathF.Sin(part * MathF.PI), Ease.Linear);

    private static readonly Timeline ReloadingStart = new Timeline(0.16f).Move<Widget>("reloading", 0, 0.16f, (bar, part) => bar.Opacity = part);

    private readonly SerialDisposable alertTimer = new();

    public required Director Director { get; init; }

    /// <summary>Shown when little ammunition is left.</summary>
    public required SceneObject ReloadAlertDisplay { get; init; }

    public required SceneObject ReloadingAlertDisplay { get; init; }

    public required Bar ReloadingFillTimer { get; init; }

    protected override void Created()
    {
        base.Created();
        OnReloading(false);
        WhenActivated((reload, group) =>
        {
            reload.IsReloading.Do(OnReloading)
                .CombineLatest(reload.IsShowingReloadAlert, static (reloads, isAlert) => isAlert && !reloads)
                .DistinctUntilChanged()
                .Listen(this, group, OnShowLowAmmoAlert);
            reload.ReloadDurationPercentage.Listen(this, group, left => ReloadingFillTimer.Part = 1 - left);
        });
    }

    protected override void Destroyed()
    {
        alertTimer.Dispose();
        base.Destroyed();
    }

    private void OnReloading(bool isReloading)
    {
        ReloadAlertDisplay.IsActive = false;
        Director.Stop();
        ReloadingAlertDisplay.IsActive = isReloading;
        if (isReloading)
            Director.Play(ReloadingStart);
    }

    private void OnShowLowAmmoAlert(bool show)
    {
        ReloadAlertDisplay.IsActive = show;
        if (!show)
        {
            alertTimer.Disposable = null;
            return;
        }

        Director.Play(ReloadShow);
        alertTimer.Disposable = World.After(ReloadShow.Length).Subscribe(this, _ => Director.Play(ReloadIdle, TimelineEnd.Loop));
    }
}
