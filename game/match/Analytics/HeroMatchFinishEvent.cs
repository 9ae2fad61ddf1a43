using System.Net;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Protocol.Match;

namespace Borvane.Game.Match;

/// <summary>The analytics of one player's match: the load-out, how it was used, and how the match ended for the player.</summary>
public sealed class HeroMatchFinishEvent : BaseVersionedAnalytics
{
    private const string Name = "borvane_hero_match_finish_event";
    private const string ShrinkingRing = "shrinking_ring";

    private readonly AnalyticsAbility heroAnalyticsAbility;
    private readonly AnalyticsAbility supportAnalyticsAbility;
    private readonly AnalyticsAbility gadgetAnalyticsAbility;
    private readonly bool isBot;
    private int killCount;
    private AnalyticsAbilityType killedBySourceType;

    public HeroMatchFinishEvent(PlayerEntity playerEntity, string? matchId)
        : base(Name, Name, "5", TimeUtility.GetEpochTimeNow())
    {
        PlayerEntity = playerEntity;
        PlayerId = playerEntity.PlayerId.Value ?? "";
        isBot = !playerEntity.IsHumanPlayer;
        AddOrUpdateEventData("player_ip_address", AreaOf(playerEntity.Owner));
        AddOrUpdateEventData("player_id", DescribeId(playerEntity));
        AddOrUpdateEventData("wallet_id", playerEntity.WalletId.Value);
        AddOrUpdateEventData("session_id", playerEntity.SessionId.Value);
        AddOrUpdateEventData("is_bot", isBot);
        AddOrUpdateEventData("spawn_pos_x", playerEntity.Position.X);
        AddOrUpdateEventData("spawn_pos_z", playerEntity.Position.Z);
        AddOrUpdateEventData("match_id", matchId);

        var gadget = playerEntity.GadgetManager;
        AddOrUpdateEventData("equipped_gadget", new AnalyticsItem(gadget.GadgetAssetId.Value, gadget.GadgetItemId.Value));
        AddOrUpdateEventData("equipped_perks", playerEntity.AbilityManager.PerksSlotData
            .GroupBy(perk => perk.ItemId)
            .ToDictionary(perks => perks.Key, perks => new AnalyticsEquipment(perks.First().AssetId, perks.Key, perks.Count())));
        var loadOut = playerEntity.PlayerLoadOutData.Value;
        AddOrUpdateEventData("selected_hero", new AnalyticsCharacter(loadOut?.CharacterAssetId ?? "", loadOut?.CharacterItemId ?? ""));

        heroAnalyticsAbility = new(AbilityIn(AbilityType.HeroAbility));
        supportAnalyticsAbility = new(AbilityIn(AbilityType.SupportAbility));
        gadgetAnalyticsAbility = new(gadget.GadgetAbility.Value?.Id.Id ?? "");

        string AbilityIn(AbilityType slot) => playerEntity.AbilityManager.GetAbilitySpec(slot)?.Value?.Ability.Id.Id ?? "";
    }

    /// <summary>The player's character. After its death the pool may reuse it for another player.</summary>
    public PlayerEntity PlayerEntity { get; }

    /// <summary>The id that the player had in the match. Bots have one too.</summary>
    public string PlayerId { get; }

    public string WalletId => Get<string>("wallet_id") ?? "";

    public static AnalyticsAbilityType GetAnalyticsAbilityType(AbilityType? abilityType) => abilityType switch
    {
        AbilityType.HeroAbility => AnalyticsAbilityType.Hero,
        AbilityType.SupportAbility => AnalyticsAbilityType.Support,
        AbilityType.GadgetAbility => AnalyticsAbilityType.Gadget,
        _ => AnalyticsAbilityType.Unknown,
    };

    public void RegisterHeroDeath(int deathTimeSeconds, int deathTimeEpoch)
    {
        AddOrUpdateEventData("death_epoch", deathTimeEpoch);
        AddOrUpdateEventData("match_time_death", deathTimeSeconds);
        if (PlayerEntity is not { IsDestroyed: false, IsValid: true })
            return;

        AddOrUpdateEventData("death_pos_x", PlayerEntity.Position.X);
        AddOrUpdateEventData("death_pos_z", PlayerEntity.Position.Z);
        UpdateLastHeldWeapon();
    }

    public void UpdateEventData()
    {
        AddOrUpdateEventData("kill_count", killCount);
        AddOrUpdateEventData("hero_ability", heroAnalyticsAbility);
        AddOrUpdateEventData("support_ability", supportAnalyticsAbility);
        AddOrUpdateEventData("gadget_ability", gadgetAnalyticsAbility);
    }

    public void UpdateLastHeldWeapon() => AddOrUpdateEventData("player_weapon_id", PlayerEntity.CurrentWeaponId);

    public void UpdateScore(int rank) => AddOrUpdateEventData("rank", rank);

    public void IncreaseKillCount() => killCount++;

    public void IncreaseAbilityUsedCount(AbilityType abilityType) => AbilityOf(abilityType)?.IncrementUsedCount();

    public void IncreaseAbilityProjectileEvadedCount(AbilityType abilityType) => AbilityOf(abilityType)?.IncrementProjectileEvadedCount();

    public void IncreaseAbilityDamageDealt(AbilityType abilityType, double damageDealt) => AbilityOf(abilityType)?.AddDamageDealt(damageDealt);

    public void IncreaseAbilityKills(AbilityType abilityType) => AbilityOf(abilityType)?.IncrementKillCount();

    public void RegisterKilledByDetails(PlayerEntity killerEntity, string abilityId, AnalyticsAbilityType sourceType) =>
        RegisterKilledByDetails(DescribeId(killerEntity), abilityId, sourceType);

    public void RegisterKilledByDetails(string killerId, string abilityId, AnalyticsAbilityType sourceType)
    {
        killedBySourceType = sourceType;
        AddOrUpdateEventData("killer_id", killerId);
        AddOrUpdateEventData("killer_ability_id", abilityId);
        AddOrUpdateEventData("killed_by_source_type", sourceType switch
        {
            AnalyticsAbilityType.Weapon => "weapon",
            AnalyticsAbilityType.Gadget => "gadget_ability",
            AnalyticsAbilityType.Hero => "hero_ability",
            AnalyticsAbilityType.Support => "support_ability",
            AnalyticsAbilityType.ShrinkingRing => ShrinkingRing,
            _ => "",
        });
    }

    public void RegisterKilledByShrinkingRingDetails() => RegisterKilledByDetails(ShrinkingRing, ShrinkingRing, AnalyticsAbilityType.ShrinkingRing);

    /// <summary>The player's entry in the match report.</summary>
    public PlayerMatchStat GetStatSummary()
    {
        var stat = new PlayerMatchStat
        {
            PlayerId = Get<string>("player_id"),
            IsBot = isBot,
            Death = new MatchDeath
            {
                MatchTime = Get<int>("match_time_death"),
                KillerId = Get<string>("killer_id") ?? "",
                KillerWeaponId = Get<string>("killer_ability_id") ?? "",
                KillerAbilitySourceType = killedBySourceType,
            },
            AbilityUseInfo =
            {
                ["GADGET"] = gadgetAnalyticsAbility.ToAbilityUseInfo(),
                ["HERO"] = heroAnalyticsAbility.ToAbilityUseInfo(),
                ["SUPPORT"] = supportAnalyticsAbility.ToAbilityUseInfo(),
            },
        };
        foreach (var (name, key) in (ReadOnlySpan<(string, string)>)[("rank", "rank"), ("kills", "kill_count")])
        {
            if (EventData.ContainsKey(key))
                stat.Score[name] = Get<int>(key);
        }

        foreach (var (item, perk) in Get<Dictionary<string, AnalyticsEquipment>>("equipped_perks")!)
            stat.Perks[item] = (uint)perk.Count;

        return stat;
    }

    /// <summary>The player's id. For a bot its type is appended.</summary>
    private static string DescribeId(PlayerEntity player) =>
        player.IsHumanPlayer ? player.PlayerId.Value ?? "" : $"{player.PlayerId.Value} + {player.BotBehaviour.BotType.Value}";

    /// <summary>The IPv4 address with its last byte set to 0: it tells the player's region, but not the household.</summary>
    private static string AreaOf(Connection? connection)
    {
        if (connection is null || !IPEndPoint.TryParse(connection.Address, out var end))
            return "";

        var address = end.Address.IsIPv4MappedToIPv6 ? end.Address.MapToIPv4() : end.Address;
        return address.GetAddressBytes() is [var first, var second, var third, _] ? $"{first}.{second}.{third}.0" : "";
    }

    private T? Get<T>(string key) => EventData.GetValueOrDefault(key) is T value ? value : default;

    private AnalyticsAbility? AbilityOf(AbilityType slot) => slot switch
    {
        AbilityType.HeroAbility => heroAnalyticsAbility,
        AbilityType.SupportAbility => supportAnalyticsAbility,
        AbilityType.GadgetAbility => gadgetAnalyticsAbility,
        _ => null,
    };
}
