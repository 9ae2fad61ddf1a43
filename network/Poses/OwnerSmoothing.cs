using Borvane.Engine;

namespace Borvane.Network;

/// <summary>
/// Lets the visual of the player's own figure glide between its ticks. It takes up a correction within a tenth of a second, a
/// large one no faster than somebody runs, and jumps over more than two metres. Turning is left to whoever turns the visual.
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

    /// <summary>Raised with every correction: the metres by which it moved the figure.</summary>
    public event Action<float>? WasCorrected;

    /// <summary>What carries the visual and what the camera follows.</summary>
    public required SceneObject GraphicalRoot { get; init; }

    /// <summary>The figure was corrected: it was predicted at one place and now is at another.</summary>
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
    }

    protected override void Created() =>
        Subscriptions.Add(World.Ticks.PostTicked.Add(_ => (previous, present) = (present, Position), this));

    protected override void Update()
    {
        if (!IsOwner || IsServer)
            return;

        // At a constant speed: removing a share of the error each frame would start with a jump.
        var step = closing * World.Clock.Delta;
        error = error.Length() > step ? error - Vector3.Normalize(error) * step : Vector3.Zero;
        GraphicalRoot.Position = Vector3.Lerp(previous, present, (float)World.Ticks.Fraction) + error;
    }
}
