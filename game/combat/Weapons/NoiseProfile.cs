using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>How far a shot is heard, and how its indicator on the screen fades.</summary>
public sealed class NoiseProfile : AbstractNetworkedScriptableObject
{
    /// <summary>Metres.</summary>
    public float NoiseRange;

    /// <summary>Opacity of the indicator over seconds. The indicator ends at the last key.</summary>
    public AnimationCurve NoiseLevelCurve = new();
}
