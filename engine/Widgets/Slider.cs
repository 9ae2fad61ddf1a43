namespace Borvane.Engine;

/// <summary>A value that is set by dragging along a bar.</summary>
public sealed class Slider : Control
{
    private readonly ReactiveProperty<float> current = new();

    public float Least { get; init; }

    public float Most { get; init; } = 1;

    /// <summary>How far a key moves it.</summary>
    public float Step { get; init; } = 0.05f;

    /// <summary>Subscribers get the current value at once, then every change.</summary>
    public IReadOnlyReactiveProperty<float> Values => current;

    public float Value
    {
        get => current.Value;
        set => current.Value = Math.Clamp(value, Least, Most);
    }

    /// <summary>The value as a share of its range, from 0 to 1.</summary>
    public float Part => Most > Least ? (Value - Least) / (Most - Least) : 0;

    internal override bool KeepsPull => true;

    protected override bool OnDirection(Vector2 step)
    {
        if (step.X == 0)
            return false;

        Value += step.X * Step;
        return true;
    }

    protected override void OnPressed(Vector2 place)
    {
        base.OnPressed(place);
        OnDragged(place);
    }

    protected override void OnDragged(Vector2 place)
    {
        var (low, room) = Room(0);
        if (IsPressed && room > 0)
            Value = Least + (Most - Least) * (place.X - low) / room;
    }
}
