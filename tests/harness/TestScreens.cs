using Borvane.Client.Ui;
using Borvane.Engine;

namespace Borvane.Tests;

/// <summary>A navigator with screens that take a quarter of a second to appear and to disappear.</summary>
public sealed class TestScreens : IDisposable
{
    public const double Frame = 1 / 16.0;
    private const float Quarter = 0.25f;
    private readonly List<Route> routes = [];

    public TestScreens()
    {
        World.Log.Written += line => Errors.Add(line.Text);
        Provider = World.Run(() => World.Place(new SceneObject("Screens")).Add(new NavigatorViewModelProvider()));
    }

    public World World { get; } = new();

    public NavigatorViewModelProvider Provider { get; }

    public Navigator Navigator => Provider.ViewModel;

    /// <summary>Everything that was logged.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>The visible screens, in the order in which they were created. A star marks those that are interactable.</summary>
    public string Seen => string.Join(' ', routes
        .Where(route => route.View.IsActivated)
        .Select(route => route.Object.Name + (route.View.IsInteractable ? "*" : "")));

    public PanelRoute Panel(string name, float blend = 0, float leaves = Quarter, string moves = "", bool comesAgain = false) =>
        Add(name, leaves, moves, (view, transition) =>
            new PanelRoute { View = view, Transition = transition, Blend = blend, PlayBuildInFromPopupRoute = comesAgain });

    public PopUpRoute PopUp(string name) => Add(name, Quarter, "", (view, transition) => new PopUpRoute { View = view, Transition = transition });

    public OverlayRoute Overlay(string name) => Add(name, Quarter, "", (view, transition) => new OverlayRoute { View = view, Transition = transition });

    public void Do(Action<Navigator> navigation) => World.Run(() => navigation(Navigator));

    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
            World.Step(Frame);
    }

    /// <summary>Runs long enough for all transitions to end.</summary>
    public void Settle() => Step(100);

    public void Dispose() => World.Dispose();

    private T Add<T>(string name, float leaves, string moves, Func<ReactiveView, ITransition, T> make)
        where T : Route => World.Run(() =>
    {
        var place = new SceneObject(name);
        var seen = place.AddChild("View");
        var view = seen.Add(new NamedView { CanvasGroup = seen.Add(new WidgetGroup()) });
        var director = seen.Add(new Director());
        var transition = seen.Add(new Transition
        {
            TimelineDirector = director,
            BuildIn = new Timeline(Quarter).Move<WidgetGroup>(moves, 0, Quarter, (group, part) => group.Opacity = part),
            BuildOut = new Timeline(leaves).Move<WidgetGroup>("", 0, leaves, (group, part) => group.Opacity = 1 - part),
        });
        var route = make(view, transition);
        routes.Add(place.Add(route));
        place.SetParent(Provider.Object);
        return route;
    });

    private sealed class NamedView : ReactiveView<Navigator>;
}
