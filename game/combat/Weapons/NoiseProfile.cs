using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>How far a shot is heard, and how its sign on the screen fades.</summary>
public sealed class NoiseProfile : AbstractNetworkedScriptableObject
{
    /// <summary>Metres.</summary>
    public float NoiseRange;

    /// <summary>Opacity of the sign over seconds; its last key ends it.</summary>
    public AnimationCurve NoiseLevelCurve = new();
}
