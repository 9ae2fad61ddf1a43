using Borvane.Protocol.Match;

namespace Borvane.Game.Match;

/// <summary>How one player used one ability in a match.</summary>
public sealed class AnalyticsAbility(string abilityId)
{
    public string AbilityId { get; } = abilityId;

    public int UsedCount { get; private set; }

    public int ProjectileEvadedCount { get; private set; }

    public double DamageDealt { get; private set; }

    public int Kills { get; private set; }

    public void IncrementUsedCount() => UsedCount++;

    public void IncrementProjectileEvadedCount() => ProjectileEvadedCount++;

    public void AddDamageDealt(double amountToAdd) => DamageDealt += amountToAdd;

    public void IncrementKillCount() => Kills++;

    public PlayerAbilityUseInfo ToAbilityUseInfo() => new() { AbilityId = AbilityId, UseCount = (uint)UsedCount };
}
