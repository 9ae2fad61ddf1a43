using Borvane.Client.Ui.Look;

namespace Borvane.Client.Ui;

/// <summary>
/// The animations of every full screen. When it opens, its canvas drops from above and its content rises; when it closes, it
/// fades out.
/// </summary>
public static class PageMotion
{
    private const float Rise = 24;

    private static readonly Timeline In = new Timeline(0.22f)
        .Move<Page>("", 0, 0.16f, (page, part) => page.Opacity = part)
        .Move<Page>("", 0, 0.22f, (page, part) => page.Canvas.Shift = new(0, Awning.PageHeight * (1 - part)))
        .Move<Page>("", 0, 0.22f, (page, part) => page.Body.Shift = new(0, -Rise * (1 - part)));

    private static readonly Timeline Out = new Timeline(0.12f).Move<Page>("", 0, 0.12f, (page, part) => page.Opacity = 1 - part);

    /// <summary>
    /// For a panel's route. Give that a <see cref="PanelRoute.Blend"/> of 1, so that the village stays blurred between two pages.
    /// </summary>
    public static Transition AddMotion(this Page page) =>
        page.Object.Add(new Transition { TimelineDirector = page.Object.Add(new Director()), BuildIn = In, BuildOut = Out });
}
