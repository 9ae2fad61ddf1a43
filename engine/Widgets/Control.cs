using System.Reactive;

namespace Borvane.Engine;

/// <summary>A widget that can be selected and used, by pointer, keys and gamepad alike.</summary>
public abstract class Control : Widget, ICancellable
{
    private readonly Subscribers<Unit> selected = new();
    private readonly Subscribers<Unit> deselected = new();

    protected Control() => CatchesPointer = true;

    /// <summary>Its own flag. Whether it can be used depends on the groups above it too: see <see cref="Reacts"/>.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>Raised when it is selected, so that keys and gamepad act on it.</summary>
    public IObservable<Unit> GotSelected => selected;

    public IObservable<Unit> GotDeselected => deselected;

    public virtual bool IsSelected => World.Selection.Selected == Object;

    /// <summary>Whether it can be used now.</summary>
    public bool Reacts => IsInteractable && IsActiveAndEnabled && WidgetGroup.IsOpen(Object);

    /// <summary>
    /// How it is shown. A control on a screen that is opening, closing or covered by another looks as if it could be used.
    /// </summary>
    public virtual InteractionState State => !IsInteractable ? InteractionState.Disabled
        : !Reacts ? InteractionState.Normal
        : IsPressed ? InteractionState.Pressed
        : IsHovered ? InteractionState.Highlighted
        : InteractionState.Normal;

    /// <summary>The time on the world's clock at which it was last used, for animations of its skin.</summary>
    public double UsedAt { get; private set; } = double.NegativeInfinity;

    protected bool IsPressed { get; private set; }

    /// <summary>Does what a click on it does.</summary>
    public void Use()
    {
        if (!Reacts)
            return;

        UsedAt = World.Clock.Time;
        World.Selection.TellUsed(this);
        Used();
    }

    /// <summary>Called when it was clicked, or confirmed by key or gamepad.</summary>
    protected virtual void Used()
    {
    }

    /// <summary>
    /// Called when the player moves one step while it is selected. Returns whether it has used the step; if not, the selection
    /// moves.
    /// </summary>
    protected virtual bool OnDirection(Vector2 step) => false;

    /// <summary>Called when the player cancels while it is selected. Returns whether that has ended something in it.</summary>
    protected virtual bool OnCancel() => false;

    /// <summary>Called each frame while it is selected, before anything else reads the keys.</summary>
    protected virtual void OnKeys(float seconds)
    {
    }

    protected virtual void OnDeselected()
    {
    }

    protected override void Disabled()
    {
        IsPressed = false;
        if (IsSelected)
            World.Selection.Select(null);
    }

    protected override void OnPressed(Vector2 place)
    {
        if (!Reacts)
            return;

        IsPressed = true;
        World.Selection.Select(Object);
    }

    protected override void OnReleased(bool isClick)
    {
        var wasPressed = IsPressed;
        IsPressed = false;
        if (wasPressed && isClick)
            Use();
    }

    internal void Mark(bool isSelected)
    {
        if (!isSelected)
            OnDeselected();

        (isSelected ? selected : deselected).Tell(Unit.Default);
    }

    internal bool Direct(Vector2 step) => Reacts && OnDirection(step);

    public bool Cancel() => Reacts && OnCancel();

    internal void Read(float seconds)
    {
        if (Reacts)
            OnKeys(seconds);
    }

    /// <summary>Scrolls it into view.</summary>
    internal void Reveal()
    {
        for (var widget = Outside; widget is not null; widget = widget.Outside)
        {
            if (widget is Scroll scroll)
                scroll.Reveal(Area);
        }
    }
}
