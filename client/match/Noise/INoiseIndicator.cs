using Borvane.Game.Combat;

namespace Borvane.Client.Match.Noise;

/// <summary>A sign at the edge of the picture that says from where a shot was heard.</summary>
public interface INoiseIndicator
{
    /// <summary>Seconds since the shot.</summary>
    float ElapsedTime { get; }

    bool IsShowing { get; }

    /// <summary>Grows older, and stands where the shooter is now. <paramref name="offsetFromPlayer"/> is the way to him.</summary>
    void UpdateIndicator(float deltaTime, float angle, Vector2 viewportPoint, Vector3 offsetFromPlayer);

    /// <summary>The shot that it shows.</summary>
    NoiseEventContext NoiseEventContext { get; }

    /// <summary>Begins anew with a shot.</summary>
    void Show(NoiseEventContext context, float angle, Vector2 viewportPoint, Vector3 offsetFromPlayer, bool showDebugRange);
}
