using System.Diagnostics.CodeAnalysis;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Protocol.Quests;
using HeroClass = Borvane.Protocol.Assets.HeroClass;

namespace Borvane.Game.Core;

/// <summary>A player's statistics of this match that count for quests.</summary>
public sealed class QuestSessionData
{
    /// <summary>1 for the winner; 0 until placed.</summary>
    public int Rank { get; set; }

    public HeroClass HeroClass { get; set; }

    public float HealthRecovered { get; set; }

    public AbilityId? GadgetAbility { get; set; }

    public List<AbilityId> PerksAbilities { get; } = [];

    public Dictionary<AbilityId, int> KillCount { get; } = [];

    public Dictionary<AbilityId, float> DamageDealt { get; } = [];

    public Dictionary<AbilityId, int> AbilitySuccessCounter { get; } = [];

    public Dictionary<string, int> CollectibleCounter { get; } = [];

    public void Reset()
    {
        Rank = 0;
        HeroClass = default;
        HealthRecovered = 0;
        GadgetAbility = null;
        PerksAbilities.Clear();
        KillCount.Clear();
        DamageDealt.Clear();
        AbilitySuccessCounter.Clear();
        CollectibleCounter.Clear();
    }
}

/// <summary>The statistics of every human player in the current match. Bots have none.</summary>
public sealed class QuestSessionModel
{
    private readonly Dictionary<string, QuestSessionData> questSessionData = [];

    public IReadOnlyDictionary<string, QuestSessionData> QuestSessionData => questSessionData;

    public void UpdateRank(PlayerEntity player, int rank)
    {
        if (TryOpen(player, out var data))
            data.Rank = rank;
    }

    public void UpdateHeroClass(PlayerEntity player, HeroClass heroClass)
    {
        if (TryOpen(player, out var data))
            data.HeroClass = heroClass;
    }

    public void UpdateHealthRecovered(PlayerEntity player, float amount)
    {
        if (TryOpen(player, out var data))
            data.HealthRecovered += amount;
    }

    public void UpdateGadgetAbility(PlayerEntity player, AbilityId ability)
    {
        if (TryOpen(player, out var data))
            data.GadgetAbility = ability;
    }

    public void UpdatePerksAbilities(PlayerEntity player, List<AbilityId> abilities)
    {
        if (!TryOpen(player, out var data))
            return;

        data.PerksAbilities.Clear();
        data.PerksAbilities.AddRange(abilities);
    }

    public void UpdateKillCountByAbility(PlayerEntity player, AbilityId ability)
    {
        if (TryOpen(player, out var data))
            data.KillCount.UpdateValue(ability, 1);
    }

    public void UpdateDamageDealtByAbility(PlayerEntity player, AbilityId ability, float damage)
    {
        if (TryOpen(player, out var data))
            data.DamageDealt.UpdateValue(ability, damage);
    }

    public void UpdateHeroAbilityExecution(PlayerEntity player, AbilityId ability)
    {
        if (TryOpen(player, out var data))
            data.AbilitySuccessCounter.UpdateValue(ability, 1);
    }

    public void UpdateCollectibleCounter(PlayerEntity player, string collectible)
    {
        if (TryOpen(player, out var data))
            data.CollectibleCounter.UpdateValue(collectible, 1);
    }

    /// <summary>
    /// Returns the statistics by which the backend counts quests; null for bots and for players without any yet.
    /// </summary>
    public QuestSummary? GetQuestSummary(PlayerEntity player)
    {
        var id = player.PlayerId.Value ?? "";
        return player.IsHumanPlayer && TryGetQuestData(id, out var data)
            ? data.ToBorvaneQuestSummary(id, player.WalletId.Value ?? "", player.SessionId.Value ?? "")
            : null;
    }

    public bool TryGetQuestData(string playerId, [NotNullWhen(true)] out QuestSessionData? data) => questSessionData.TryGetValue(playerId, out data);

    public void Reset() => questSessionData.Clear();

    private bool TryOpen(PlayerEntity player, [NotNullWhen(true)] out QuestSessionData? data)
    {
        data = null;
        if (!player.IsHumanPlayer)
            return false;

        var id = player.PlayerId.Value ?? "";
        if (!questSessionData.TryGetValue(id, out data))
            questSessionData[id] = data = new QuestSessionData();

        return true;
    }
}
