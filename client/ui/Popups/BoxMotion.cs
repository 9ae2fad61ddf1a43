using Borvane.Client.Ui.Look;

namespace Borvane.Client.Ui;

/// <summary>How every box comes and goes: the veil fades, the box grows and goes a little too far.</summary>
public static class BoxMotion
{
    private const float Smallest = 0.9f;

    private static readonly Timeline In = new Timeline(0.18f)
        .Move<Box>("", 0, 0.12f, (box, part) => box.Opacity = part)
        .Move<Box>("", 0, 0.18f, (box, part) => box.Frame.Scale = float.Lerp(Smallest, 1, part), Ease.Overshoot);

    private static readonly Timeline Out = new Timeline(0.1f).Move<Box>("", 0, 0.1f, (box, part) => box.Opacity = 1 - part);

    /// <summary>Lets a box be opened by a navigator.</summary>
    public static PopUpRoute AddRoute(this Box box, Widget place, ReactiveView view) =>
        place.Object.Add(new PopUpRoute { View = view, Transition = box.AddMotion() });

    private static Transition AddMotion(this Box box) =>
        box.Object.Add(new Transition { TimelineDirector = box.Object.Add(new Director()), BuildIn = In, BuildOut = Out });
}
