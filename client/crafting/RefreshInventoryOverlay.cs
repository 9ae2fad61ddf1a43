using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Crafting;

/// <summary>Shows for a moment that the inventory has changed.</summary>
public sealed class RefreshInventoryOverlayViewModel(IRoute route, float activeDuration) : OverlayViewModel(route)
{
    /// <summary>Emits a value when it is time to hide the overlay.</summary>
    public override IObservable<Unit> Show(Navigator navigator, IReadOnlyList<IRoute?>? routes) =>
        base.Show(navigator, routes).DefaultIfEmpty().SelectMany(_ => World.Current.After(activeDuration).AsUnit());
}

/// <summary>Makes the overlay's view model, for all crafting screens.</summary>
public sealed class RefreshInventoryOverlayViewModelProvider : OverlayViewModeProvider<RefreshInventoryOverlayViewModel>
{
    public float ActiveDuration { get; init; } = 1;

    public static void AddTo(Widget layer)
    {
        var place = layer.Add(new Shade { CatchesPointer = true }, "inventory changed");
        var row = place.Add(new Row { Gap = 16, Padding = new(26, 18), Skin = Plate.Glass });
        row.Add(new Spinner { Width = 40, Height = 40 });
        row.AddLabel(TextStyle.Row, ScriptTerms.ui_crafting_overlay_inventory_updating);
        var route = layer.Object.Add(new OverlayRoute { View = place.Object.Add(new EmptyReactiveView()) });
        layer.Object.Add(new RefreshInventoryOverlayViewModelProvider { Route = route });
    }

    protected override RefreshInventoryOverlayViewModel Make() => new(Route, ActiveDuration);

    protected override void Created() => ServiceLocator.Register(ViewModel);

    protected override void Destroyed() => ServiceLocator.Unregister(ViewModel);
}
