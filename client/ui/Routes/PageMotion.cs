using Borvane.Client.Ui.Look;

namespace Borvane.Client.Ui;

/// <summary>How every full screen comes and goes: its canvas drops from above, what it shows rises, and it fades away.</summary>
public static class PageMotion
{
    private const float Rise = 24;

    private static readonly Timeline In = new Timeline(0.22f)
        .Move<Page>("", 0, 0.16f, (page, part) => page.Opacity = part)
        .Move<Page>("", 0, 0.22f, (page, part) => page.Canvas.Shift = new(0, Awning.PageHeight * (1 - part)))
        .Move<Page>("", 0, 0.22f, (page, part) => page.Body.Shift = new(0, -Rise * (1 - part)));

    private static readonly Timeline Out = new Timeline(0.12f).Move<Page>("", 0, 0.12f, (page, part) => page.Opacity = 1 - part);

    /// <summary>For the route of a panel. It comes with a blend of 1: between two pages the village stays out of focus.</summary>
    public static Transition AddMotion(this Page page) =>
        page.Object.Add(new Transition { TimelineDirector = page.Object.Add(new Director()), BuildIn = In, BuildOut = Out });
}
