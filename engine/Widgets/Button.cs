using System.Reactive;

namespace Borvane.Engine;

public sealed class Button : Control, IButton
{
    private readonly Subscribers<Unit> clicked = new();

    public IObservable<Unit> Clicked => clicked;

    /// <summary>Whether its action is still running. The button then shows that, and ignores clicks.</summary>
    public bool IsBusy { get; set; }

    protected override void DrawInside(ScreenText screen)
    {
        // Its skin shows a busy sign in place of the content.
        if (!IsBusy)
            base.DrawInside(screen);
    }

    protected override void Used()
    {
        if (!IsBusy)
            clicked.Tell(Unit.Default);
    }
}
