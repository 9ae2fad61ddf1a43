using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Game.Core;

namespace Borvane.Client.Flow;

/// <summary>
/// Builds the screen that is shown from the first frame until the first scene is loaded. The game's name appears letter by
/// letter, and stays while loading goes on. An error is shown in a popup, and loading is tried again when the player has read it.
/// </summary>
public static class StartScreen
{
    private static readonly Timeline Title = new Timeline(1.5f)
        .Move<Logo>("logo", 0.1f, 0.8f, (logo, part) => logo.Shown = part * Logo.LetterCount, Ease.Linear)
        .Move<Logo>("logo", 1.15f, 1.5f, (logo, part) => logo.MoveToTop(part), Ease.InOut);

    /// <param name="hasSplash">
    /// Whether the name is animated. False if one scene is opened by itself, or if the start is measured.
    /// </param>
    public static void AddTo(Scene scene, InitializationLoader loader, bool hasSplash)
    {
        var place = scene.Place("start");
        var sky = place.Add(new ScreenRoot()).Add(new NightSky { Width = Length.Fill, Height = Length.Fill }, "sky");
        var waiting = AddLogo(sky, "waiting");
        waiting.Object.GetInChildren<Logo>()!.MoveToTop(1);
        LoadingProgress.AddTo(waiting, loader);
        loader.ClientSplashScreenCompleted.Listen(loader, isCompleted => waiting.Object.IsActive = isCompleted);
        loader.Failure.WhereNotNull().Listen(loader, failure => Report(loader, failure));
        if (!hasSplash)
        {
            loader.ClientSplashScreenCompleted.Value = true;
            return;
        }

        var title = AddLogo(sky, "title");
        title.Object.IsActive = false;
        var panel = title.Object.Add(new TimelineAnimatedPanel { Director = title.Object.Add(new Director { Timeline = Title }) });
        place.Add(new SplashScreenViewModelProvider { SplashScreens = [panel], InitializationLoader = loader });
    }

    private static Stack AddLogo(Widget sky, string name)
    {
        var place = sky.AddLayer(name);
        place.Add(new Logo(), "logo");
        return place;
    }

    private static void Report(InitializationLoader loader, string failure) => ServiceLocator.Resolve<ErrorPopupManager>()
        .EnqueueError(new()
        {
            Header = ScriptLocalization.title_error,
            Desc = failure,
            OkButtonText = ScriptLocalization.btn_retry,
            PopupActions = GenericPopupActions.Ok,
        })
        .Listen(loader, _ => loader.Retry());
}
