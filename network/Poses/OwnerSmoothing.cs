using Borvane.Engine;

namespace Borvane.Network;

/// <summary>
/// Interpolates the visual of the player's own character between ticks. A correction is spread over a tenth of a second, a large
/// one over longer, at running speed; one of more than two metres is shown at once. Rotation is not handled here.
/// </summary>
public sealed class OwnerSmoothing : NetworkComponent
{
    private const float CatchUp = 0.1f;
    private const float Fastest = 6;
    private const float Farthest = 2;

    private Vector3 previous;
    private Vector3 present;
    private Vector3 error;
    private float closing;
    private IDisposable? ticks;

    // Only the owner's copy needs it.
    public OwnerSmoothing() => IsEnabled = false;

    /// <summary>Raised with every correction, with the metres by which it moved the character.</summary>
    public event Action<float>? WasCorrected;

    /// <summary>The object that carries the visual and that the camera follows.</summary>
    public required SceneObject GraphicalRoot { get; init; }

    /// <summary>Call this when the server has corrected the predicted position of the character.</summary>
    public void Corrected(Vector3 before, Vector3 after)
    {
        var moved = after - before;
        previous += moved;
        present += moved;
        error = moved.LengthSquared() > Farthest * Farthest ? Vector3.Zero : error - moved;
        closing = MathF.Min(error.Length() / CatchUp, Fastest);
        WasCorrected?.Invoke(moved.Length());
    }

    protected override void ClientOwnershipChanged()
    {
        previous = Position;
        present = Position;
        error = Vector3.Zero;
        GraphicalRoot.LocalPosition = Vector3.Zero;
        IsEnabled = IsOwner && !IsServer;
    }

    protected override void Enabled() => ticks = World.Ticks.PostTicked.Add(_ => (previous, present) = (present, Position), this);

    protected override void Disabled() => ticks?.Dispose();

    protected override void Update()
    {
        // At a constant speed: removing a share of the error each frame would start with a jump.
        var step = closing * World.Clock.Delta;
        error = error.Length() > step ? error - Vector3.Normalize(error) * step : Vector3.Zero;
        GraphicalRoot.Position = Vector3.Lerp(previous, present, (float)World.Ticks.Fraction) + error;
    }
}
