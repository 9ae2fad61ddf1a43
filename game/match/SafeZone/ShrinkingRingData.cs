using Borvane.Game.Abilities;
using Borvane.Game.Combat;

namespace Borvane.Game.Match;

/// <summary>The visual effects on a character that the ring damages.</summary>
public sealed class ShrinkingRingData : AbstractNetworkedScriptableObject
{
    public FxStateData? VfxData;
}
