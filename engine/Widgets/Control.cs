using System.Reactive;

namespace Borvane.Engine;

/// <summary>A widget that can be selected and used, by pointer, keys and gamepad alike.</summary>
public abstract class Control : Widget
{
    private readonly Subscribers<Unit> selected = new();
    private readonly Subscribers<Unit> deselected = new();

    protected Control() => CatchesPointer = true;

    /// <summary>Its own flag; the groups above it count too: see <see cref="Reacts"/>.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>It became what keys and gamepad mean.</summary>
    public IObservable<Unit> GotSelected => selected;

    public IObservable<Unit> GotDeselected => deselected;

    public bool IsSelected => World.Selection.Selected == Object;

    /// <summary>Whether it can be used now.</summary>
    public bool Reacts
    {
        get
        {
            if (!IsInteractable || !IsActiveAndEnabled)
                return false;

            for (var place = Object; place is not null; place = place.Parent)
            {
                if (place.Get<WidgetGroup>() is { IsEnabled: true, IsInteractable: false })
                    return false;
            }

            return true;
        }
    }

    /// <summary>How it is shown.</summary>
    public InteractionState State => !Reacts ? InteractionState.Disabled
        : IsPressed ? InteractionState.Pressed
        : IsHovered ? InteractionState.Highlighted
        : InteractionState.Normal;

    protected bool IsPressed { get; private set; }

    /// <summary>Does what a click on it does.</summary>
    public void Use()
    {
        if (Reacts)
            Used();
    }

    /// <summary>It was clicked, or chosen by key or gamepad.</summary>
    protected virtual void Used()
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

    internal void Mark(bool isSelected) => (isSelected ? selected : deselected).Tell(Unit.Default);
}
