using Borvane.Game.Combat;

namespace Borvane.Client.Match.Noise;

/// <summary>A marker at the edge of the screen that shows where a shot came from.</summary>
public interface INoiseIndicator
{
    /// <summary>Seconds since the shot.</summary>
    float ElapsedTime { get; }

    bool IsShowing { get; }

    /// <summary>Moves the marker and adds to its time. <paramref name="offsetFromPlayer"/> leads to the shooter.</summary>
    void UpdateIndicator(float deltaTime, float angle, Vector2 viewportPoint, Vector3 offsetFromPlayer);

    /// <summary>The shot that it shows.</summary>
    NoiseEventContext NoiseEventContext { get; }

    /// <summary>Starts the marker again for a new shot.</summary>
    void Show(NoiseEventContext context, float angle, Vector2 viewportPoint, Vector3 offsetFromPlayer, bool showDebugRange);
}
