using Borvane.Game.Character;

namespace Borvane.Game.Combat;

/// <summary>An aircraft that a player has summoned. Nobody can summon one yet.</summary>
public sealed class AircraftEntity : NetworkComponent
{
    /// <summary>Who summoned it, and is credited with what it does.</summary>
    public PlayerEntity? Caster { get; private set; }
}
