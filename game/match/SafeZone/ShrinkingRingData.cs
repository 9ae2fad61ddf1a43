using Borvane.Game.Abilities;
using Borvane.Game.Combat;

namespace Borvane.Game.Match;

/// <summary>What is seen on somebody whom the ring hurts.</summary>
public sealed class ShrinkingRingData : AbstractNetworkedScriptableObject
{
    public FxStateData? VfxData;
}
