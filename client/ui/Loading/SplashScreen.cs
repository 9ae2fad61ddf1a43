using Borvane.Game.Core;

namespace Borvane.Client.Ui;

/// <summary>
/// Plays the panels that a player sees first, one after the other. A player who has seen them all once may skip each of them with
/// any key or button.
/// </summary>
public sealed class SplashScreenViewModel : IActivatableViewModel
{
    private const string SeenKey = "loaded_before";
    private const double SecondsBetweenSkips = 0.25;

    public SplashScreenViewModel(IReadOnlyList<IAnimatedPanel> splashScreens, InitializationLoader initializationLoader) =>
        this.WhenActivated((CompositeDisposable group) =>
        {
            var settings = World.Current.Settings;
            SkipSplashScreen.ThrottleFirst(SecondsBetweenSkips)
                .Where(_ => settings.Has(SeenKey))
                .Listen(this, group, _ => splashScreens.FirstOrDefault(panel => panel.IsPlaying)?.ForceComplete());
            splashScreens.Select(panel => Observable.Defer(panel.PlayAnimation))
                .Concat()
                .LastOrDefaultAsync()
                .Catch((Exception error) =>
                {
                    World.Current.Log.Exception(error, this);
                    return Observable.Return(Unit.Default);
                })
                .Listen(this, group, _ =>
                {
                    settings.Set(SeenKey, 1);
                    settings.Save();
                    initializationLoader.ClientSplashScreenCompleted.Value = true;
                });
        });

    public ViewModelActivator Activator { get; } = new();

    public ReactiveCommand SkipSplashScreen { get; } = new();
}

/// <summary>Plays the splash screen while the game loads.</summary>
public sealed class SplashScreenViewModelProvider : ReactiveViewModelProvider<SplashScreenViewModel>
{
    public required IReadOnlyList<IAnimatedPanel> SplashScreens { get; init; }

    public required InitializationLoader InitializationLoader { get; init; }

    public override SplashScreenViewModel ViewModel => field ??= new(SplashScreens, InitializationLoader);

    public void SkipSplashScreen() => ViewModel.SkipSplashScreen.Execute();

    protected override void Started() => ViewModel.Activator.Activate().AddTo(this);

    protected override void Update()
    {
        var input = World.Input;
        if (input.Keyboard.IsAnyHeld || input.Pointer.Buttons.IsAnyHeld || input.Gamepads.Any(gamepad => gamepad.Buttons.IsAnyHeld))
            SkipSplashScreen();
    }
}
