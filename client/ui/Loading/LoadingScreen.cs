using Borvane.Client.Ui.Look;

namespace Borvane.Client.Ui;

/// <summary>Builds the loading screen: heroes running through the village, the game's name, and a progress bar.</summary>
public static class LoadingScreen
{
    /// <summary>Above other screens, but below error messages.</summary>
    private const int Order = 50;

    private static readonly Timeline In = new Timeline(0.22f).Move<Widget>("", 0, 0.22f, (screen, part) => screen.Opacity = part);

    /// <summary>Shows the next scene behind the fading texts, not the loading screen's own picture.</summary>
    private static readonly Timeline Out = new Timeline(0.12f)
        .Move<Widget>("", 0, 0.12f, (screen, part) => screen.Opacity = 1 - part)
        .Cue(0, static place => place.GetInChildren<Camera>()?.IsEnabled = false);

    public static readonly SceneTemplate Scene = new(LoadingService.Scene, Build);

    private static void Build(Scene scene)
    {
        var place = scene.Place("loading");
        if (scene.World.Options.HasGraphics)
            LoadingStreet.AddTo(place);

        AddTo(place.Add(new ScreenRoot { Order = Order }));
        place.Add(new LoadingViewModelProvider
        {
            Transition = place.Add(new Transition { TimelineDirector = place.Add(new Director()), BuildIn = In, BuildOut = Out }),
        });
    }

    /// <summary>Adds the game's name and the progress bar, over the picture of the village.</summary>
    public static LoadingView AddTo(Widget screen)
    {
        var shown = screen.Add(new LoadingShade { Width = Length.Fill, Height = Length.Fill, CatchesPointer = true });
        shown.Add(new Logo { Anchor = At.Top, Offset = new(0, -34) });
        var bar = shown.Add(new Bar { Width = Length.Share(0.7f), Height = 38, Anchor = At.Bottom, Offset = new(0, 34), Skin = BarSkin.Honey });
        var percentage = bar.AddLabel(TextStyle.Head);
        percentage.Align = TextAlign.Center;
        return shown.Object.Add(new LoadingView { Bar = bar, PercentageLoading = percentage });
    }
}

/// <summary>Blurs the village behind the heroes, and darkens the picture behind the texts.</summary>
internal sealed class LoadingShade : Widget
{
    /// <summary>Metres to the farthest of the heroes.</summary>
    private const float SharpTo = 10;

    protected override void Draw(ScreenText screen)
    {
        screen.Blur(SharpTo);
        var band = new Vector2(Area.Size.X, Area.Size.Y * 0.3f);
        var toEdge = new Vector2(0, (Area.Size.Y - band.Y) / 2);
        screen.Box(Area.Middle + toEdge, band, 0, Palette.Ink.WithOpacity(0.5f), lowColor: Palette.Ink.WithOpacity(0));
        screen.Box(Area.Middle - toEdge, band, 0, Palette.Ink.WithOpacity(0), lowColor: Palette.Ink.WithOpacity(0.8f));
    }
}
