using System.Diagnostics.CodeAnalysis;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Protocol.Match;
using Google.Protobuf.WellKnownTypes;

namespace Borvane.Game.Match;

/// <summary>Collects the analytics of a match on the server. At its end it publishes them and makes the match report.</summary>
public sealed class ServerAnalyticService
{
    private readonly AwsAnalyticsPublisher analyticsPublisher = new();
    private readonly MatchSessionModel matchSessionModel = ServiceLocator.Resolve<MatchSessionModel>();
    private readonly CompositeDisposable disposable = [];

    // In the order in which the players joined.
    private readonly OrderedDictionary<string, HeroMatchFinishEvent> heroMatchFinishEvents = [];
    private EndOfMatchAnalyticsEvent endOfMatchAnalyticsEvent = new();

    /// <summary>Null unless a match is being played.</summary>
    private IAbilityRepository? abilityRepository;

    public DateTime? MatchStartDateTime { get; private set; }

    public void StartMatch()
    {
        abilityRepository = ServiceLocator.Resolve<IAbilityRepository>();
        var start = World.Current.Clock.UtcNow;
        MatchStartDateTime = start;
        var bots = ServiceLocator.Resolve<MatchMakingModel>().ConnectedPlayers.Count(player => player.IsBot);
        endOfMatchAnalyticsEvent.StartMatchTracking(matchSessionModel.MatchGuid.Value, TimeUtility.GetEpochTime(start), bots);
        foreach (var player in matchSessionModel.PlayersInMatch)
            Await(player, isLate: false);

        matchSessionModel.PlayersInMatch.Added.Listen(this, disposable, added => Await(added.Value, isLate: true));
    }

    /// <summary>
    /// Publishes the analytics and returns the match report. A match that never began has no start time, and is not published.
    /// </summary>
    public MatchSummary EndMatch()
    {
        var now = World.Current.Clock.UtcNow;
        var summary = new MatchSummary { MatchId = matchSessionModel.MatchGuid.Value ?? "", MatchReportTime = Timestamp.FromDateTime(now) };
        if (MatchStartDateTime is { } start)
        {
            var length = (int)(now - start).TotalSeconds;
            summary.MatchStartTime = Timestamp.FromDateTime(start);
            summary.MatchDuration = (uint)length;
            Complete(length);
            summary.PlayerStats.Add(heroMatchFinishEvents.Values.Select(player => player.GetStatSummary()));
            Publish();
        }

        Reset();
        return summary;
    }

    public void Reset()
    {
        disposable.Clear();
        heroMatchFinishEvents.Clear();
        endOfMatchAnalyticsEvent = new();
        MatchStartDateTime = null;
        abilityRepository = null;
    }

    /// <summary>Records the weapon of a player who is alive at the end. For others this happens at their death.</summary>
    public void RecordLastHeldWeapon(PlayerEntity playerEntity)
    {
        if (TryGetHeroMatchFinishEvent(playerEntity, out var player))
            player.UpdateLastHeldWeapon();
    }

    public void IncreaseAbilityUsedCount(PlayerEntity playerEntity, AbilityType abilityType)
    {
        if (TryGetHeroMatchFinishEvent(playerEntity, out var player))
            player.IncreaseAbilityUsedCount(abilityType);
    }

    /// <summary>Adds the damage to the ability that dealt it. Damage by weapons is not counted.</summary>
    public void RegisterDamageEvent(DamageEventContext context)
    {
        GetSourcePlayerEntityAndAbilityType(context, out var source, out var slot);
        if (slot is { } ability && TryGetHeroMatchFinishEvent(source, out var player))
            player.IncreaseAbilityDamageDealt(ability, context.Damage);
    }

    /// <summary>Records a death. The context is the hit that caused it.</summary>
    public void RegisterKillEvent(DamageEventContext context)
    {
        if (MatchStartDateTime is not { } start || !TryGetHeroMatchFinishEvent(context.Target?.Get<PlayerEntity>(), out var victim))
            return;

        var now = TimeUtility.GetEpochTimeNow();
        victim.RegisterHeroDeath(now - TimeUtility.GetEpochTime(start), now);
        GetSourcePlayerEntityAndAbilityType(context, out var source, out var slot);
        if (TryGetHeroMatchFinishEvent(source, out var killer))
        {
            if (slot is { } ability)
                killer.IncreaseAbilityKills(ability);

            killer.IncreaseKillCount();
            var kind = slot is null ? AnalyticsAbilityType.Weapon : HeroMatchFinishEvent.GetAnalyticsAbilityType(slot);
            victim.RegisterKilledByDetails(source!, context.AbilityId, kind);
        }
        else if (context.Source?.Get<ShrinkingRingSystem>() is not null)
        {
            victim.RegisterKilledByShrinkingRingDetails();
        }
    }

    /// <summary>Counts a projectile that a player has evaded by a dodge roll.</summary>
    public void RegisterEvadeProjectileEvent(PlayerEntity playerEntity)
    {
        if (playerEntity.IsDodgeRolling.Value && TryGetHeroMatchFinishEvent(playerEntity, out var player))
            player.IncreaseAbilityProjectileEvadedCount(AbilityType.HeroAbility);
    }

    /// <summary>Adds a kind of pick-up to the report, even if none is spawned.</summary>
    public void RegisterCollectible(string collectible) => endOfMatchAnalyticsEvent.RegisterCollectibleSpawn(collectible);

    public void CollectibleSpawn(string collectible, string location) => endOfMatchAnalyticsEvent.AddCollectibleSpawn(collectible, location);

    public void CollectibleCollected(string collectible, string location) => endOfMatchAnalyticsEvent.AddCollectibleCollected(collectible, location);

    /// <summary>Finds the analytics of a player in the current match.</summary>
    public bool TryGetHeroMatchFinishEvent(PlayerEntity? playerEntity, [NotNullWhen(true)] out HeroMatchFinishEvent? heroMatchFinishEvent)
    {
        heroMatchFinishEvent = null;
        return playerEntity?.PlayerId.Value is { } id && heroMatchFinishEvents.TryGetValue(id, out heroMatchFinishEvent);
    }

    private void Await(PlayerEntity playerEntity, bool isLate) => playerEntity.PlayerId.WhereNotEmpty().Take(1)
        .Listen(this, disposable, id => InitializeHeroMatchFinishEvent(id, playerEntity, isLate));

    private void InitializeHeroMatchFinishEvent(string playerId, PlayerEntity playerEntity, bool isLate)
    {
        World.Current.Log.Info($"{playerId} (entity: {playerEntity.PlayerId.Value}, {playerEntity.PlayerName.Value}) registered for analytics (late?: {isLate})");
        if (heroMatchFinishEvents.ContainsKey(playerId))
            World.Current.Log.Warning($"Hero match finish event for {playerId} already exists");

        heroMatchFinishEvents[playerId] = new(playerEntity, matchSessionModel.MatchGuid.Value);
    }

    private void GetSourcePlayerEntityAndAbilityType(DamageEventContext context, out PlayerEntity? sourcePlayerEntity, out AbilityType? abilityType)
    {
        abilityType = null;
        sourcePlayerEntity = PlayerEntity.AuthorOf(context.Source);
        if (context.Source?.Get<AircraftEntity>() is not null)
            abilityType = AbilityType.SupportAbility;
        else if (sourcePlayerEntity is not null
            && abilityRepository?.GetValueOrDefault(context.AbilityId) is { } ability
            && sourcePlayerEntity.AbilityManager.TryGetAbilityType(ability, out var slot))
            abilityType = slot;
    }

    private void Complete(int matchSeconds)
    {
        var winnerPosition = Vector3.Zero;
        foreach (var player in heroMatchFinishEvents.Values)
        {
            if (matchSessionModel.PlayersResults.TryGetValue(player.PlayerEntity, out var place))
                player.UpdateScore(place);

            if (place == 1)
            {
                winnerPosition = player.PlayerEntity.Position;
                player.RegisterHeroDeath(matchSeconds, TimeUtility.GetEpochTimeNow());
            }

            player.UpdateEventData();
        }

        endOfMatchAnalyticsEvent.WriteToMatchAnalytics(matchSeconds, winnerPosition);
    }

    private void Publish()
    {
        foreach (var player in heroMatchFinishEvents.Values.Where(player => player.WalletId.Length > 0))
            analyticsPublisher.PublishAttributionCustomEvent(player, player.WalletId, player.PlayerId);

        analyticsPublisher.Publish(BaseVersionedAnalytics.BatchExtractRawInfo([.. heroMatchFinishEvents.Values, endOfMatchAnalyticsEvent]));
        analyticsPublisher.PublishAttributionCustomEvent(endOfMatchAnalyticsEvent, "", "");
    }
}
