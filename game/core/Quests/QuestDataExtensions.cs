using Borvane.Protocol.DataTypes;
using Borvane.Protocol.Quests;

namespace Borvane.Game.Core;

/// <summary>Counts a match's statistics for quests and converts them for the backend.</summary>
public static class QuestDataExtensions
{
    public static void UpdateValue<TKey>(this Dictionary<TKey, int> map, TKey key, int delta)
        where TKey : notnull => map[key] = map.GetValueOrDefault(key) + delta;

    public static void UpdateValue<TKey>(this Dictionary<TKey, float> map, TKey key, float delta)
        where TKey : notnull => map[key] = map.GetValueOrDefault(key) + delta;

    public static QuestSummary ToBorvaneQuestSummary(this QuestSessionData data, string playerId, string walletId, string sessionId)
    {
        var summary = new QuestSummary
        {
            PlayerId = playerId,
            Rank = data.Rank,
            HeroClass = data.HeroClass,
            HealthRecovered = data.HealthRecovered,
            WalletId = walletId,
            SessionId = sessionId,
            KillCount = Counts(data.KillCount, ability => ability.Id),
            HeroAbilitySuccessCounter = Counts(data.AbilitySuccessCounter, ability => ability.Id),
            CollectibleCollectedCounter = Counts(data.CollectibleCounter, name => name),
        };
        if (data.GadgetAbility is { } gadget)
            summary.GadgetEquipped.Add(gadget.Id);

        summary.PerksEquipped.AddRange(data.PerksAbilities.Select(perk => perk.Id));
        if (data.DamageDealt.Count == 0)
            return summary;

        summary.DamageDealt = new FloatStat();
        foreach (var (ability, damage) in data.DamageDealt)
            summary.DamageDealt.FloatMap.Add(ability.Id, damage);

        return summary;
    }

    /// <summary>Returns null for an empty map, so that it is left out.</summary>
    private static IntStat? Counts<TKey>(Dictionary<TKey, int> counts, Func<TKey, string> name)
        where TKey : notnull
    {
        if (counts.Count == 0)
            return null;

        var stat = new IntStat();
        foreach (var (key, count) in counts)
            stat.IntMap.Add(name(key), count);

        return stat;
    }
}
