using Borvane.Client.Ui.Look;

namespace Borvane.Client.Ui;

/// <summary>
/// The animations that open and close every box. When it opens, the veil fades in and the box grows, with a small overshoot.
/// </summary>
public static class BoxMotion
{
    private const float Smallest = 0.9f;

    private static readonly Timeline In = new Timeline(0.18f)
        .Move<Box>("", 0, 0.12f, (box, part) => box.Opacity = part)
        .Move<Box>("", 0, 0.18f, (box, part) => box.Frame.Scale = float.Lerp(Smallest, 1, part), Ease.Overshoot);

    private static readonly Timeline Out = new Timeline(0.1f).Move<Box>("", 0, 0.1f, (box, part) => box.Opacity = 1 - part);

    /// <summary>Adds the route with which a navigator opens the box.</summary>
    public static PopUpRoute AddRoute(this Box box, Widget place, ReactiveView view) =>
        place.Object.Add(new PopUpRoute { View = view, Transition = box.AddMotion() });

    private static Transition AddMotion(this Box box) =>
        box.Object.Add(new Transition { TimelineDirector = box.Object.Add(new Director()), BuildIn = In, BuildOut = Out });
}
