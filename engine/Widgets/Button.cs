using System.Reactive;

namespace Borvane.Engine;

public sealed class Button : Control, IButton
{
    private readonly Subscribers<Unit> clicked = new();

    public IObservable<Unit> Clicked => clicked;

    /// <summary>What it does goes on: it says so, and takes no second click.</summary>
    public bool IsBusy { get; set; }

    protected override void DrawInside(ScreenText screen)
    {
        // The sign of being busy stands in place of the words.
        if (!IsBusy)
            base.DrawInside(screen);
    }

    protected override void Used()
    {
        if (!IsBusy)
            clicked.Tell(Unit.Default);
    }
}
