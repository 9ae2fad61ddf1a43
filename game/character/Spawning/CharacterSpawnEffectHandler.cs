using Borvane.Game.Abilities;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Game.Character;

/// <summary>On the server: applies the effects of a character's spawn and death, and credits its killer.</summary>
public sealed class CharacterSpawnEffectHandler : NetworkComponent
{
    private readonly List<GameplayEffectSpec> appliedEffects = [];
    private readonly SerialDisposable deathSequence = new();
    private readonly CompositeDisposable lootDrop = [];
    private PlayerEntity playerEntity = null!;
    private CharacterSettings settings = null!;
    private AbilitySpec? dropOnDeathSpec;
    private DamageEventContext? latestDamageEventContext;

    /// <summary>
    /// The object id of the latest attacker when it hit, as its pooled character may belong to another player by now.
    /// </summary>
    private int blowFrom;

    public int EventPriority { get; init; }

    public IReadOnlyList<GameplayEffectSpec> AppliedEffects => appliedEffects;

    private AbilitySystemCharacter Ability => playerEntity.AbilitySystemCharacter;

    public void HandleSpawnIn()
    {
        deathSequence.Disposable = null;
        RemoveAppliedEffects();
        ApplyEffect(settings.SpawnInEffect);
    }

    public void HandleDeath()
    {
        RemoveAppliedEffects();
        var group = new CompositeDisposable();
        deathSequence.Disposable = group;
        playerEntity.HasVictory.Where(won => !won).Listen(this, group, _ =>
        {
            ApplyEffect(settings.DeadEffect);
            SpawnAllCollectibles();
            if (latestDamageEventContext is { Source: { } killer } blow && killer.ObjectId == blowFrom)
                Credit(killer, blow);
            else if (ServiceLocator.TryResolve<ServerAnalyticService>(out var analytics))
                analytics.RegisterKillEvent(new() { Target = Ability });

            // Notifies listeners at once: if the last two characters die in the same tick, the first death makes the other one the winner.
            Ability.ForceRefreshTagEvents();
            World.After(settings.SpawnOutDelay).Listen(this, group, _ => SpawnOut());
        });
    }

    public void SpawnAllCollectibles()
    {
        lootDrop.Clear();
        dropOnDeathSpec?.Run(lootDrop);
    }

    public void RemoveAppliedEffects()
    {
        foreach (var effect in appliedEffects)
            Ability.RemoveGameplayEffectSpecFromSelf(effect);

        appliedEffects.Clear();
    }

    public void ApplyEffect(GameplayEffectScriptableObject effect) => appliedEffects.Add(Ability.ApplyOwn(effect));

    protected override void Created()
    {
        playerEntity = Get<PlayerEntity>()!;
        settings = playerEntity.Settings;
    }

    protected override void ServerStarted()
    {
        dropOnDeathSpec = settings.DropOnDeathAbility?.CreateSpec(playerEntity.ServerAbilitySystemCharacter);
        settings.HealthChanged.RegisterEvent(OnHealthChanged, EventPriority);
        settings.DamageEvent.OnServerTrigger += OnDamageEvent;
    }

    protected override void ServerStopped()
    {
        settings.HealthChanged.UnregisterEvent(OnHealthChanged);
        settings.DamageEvent.OnServerTrigger -= OnDamageEvent;
        deathSequence.Disposable = null;
        lootDrop.Clear();
        latestDamageEventContext = null;
        appliedEffects.Clear();
    }

    private void OnHealthChanged(SceneObject changed, float previous, float current)
    {
        if (changed != Ability.Object)
            return;

        var heal = current - previous;
        if (heal > 0)
            settings.HealEvent.TriggerHealEvent(Ability, heal);

        if (current > 0 && previous <= 0)
            HandleSpawnIn();
        else if (current <= 0 && previous > 0)
            HandleDeath();
        else if (heal > 0 && ServiceLocator.TryResolve<QuestSessionModel>(out var quests))
            quests.UpdateHealthRecovered(playerEntity, heal);
    }

    private void OnDamageEvent(DamageEventContext damage)
    {
        if (damage.Target != Ability)
            return;

        latestDamageEventContext = damage;
        blowFrom = damage.Source?.ObjectId ?? -1;
        if (ServiceLocator.TryResolve<ServerAnalyticService>(out var analytics))
            analytics.RegisterDamageEvent(damage);

        TellQuests(damage, static (quests, author, ability, damage) => quests.UpdateDamageDealtByAbility(author, ability, damage.Damage));
    }

    private void Credit(AbilitySystemCharacter killer, DamageEventContext blow)
    {
        playerEntity.SetKilledByEntity(killer);
        settings.KillEvent.TriggerKillEvent(killer, blow.Target);
        killer.AttributeComponent.SetAttributeBaseValue(settings.KillCount, killer.BaseOf(settings.KillCount) + 1);
        if (ServiceLocator.TryResolve<ServerAnalyticService>(out var analytics))
            analytics.RegisterKillEvent(blow);

        TellQuests(blow, static (quests, author, ability, _) => quests.UpdateKillCountByAbility(author, ability));
    }

    /// <summary>Reports a hit or a kill to the quests, if a character did it with a known ability.</summary>
    private static void TellQuests(DamageEventContext damage, Action<QuestSessionModel, PlayerEntity, AbilityId, DamageEventContext> tell)
    {
        if (PlayerEntity.AuthorOf(damage.Source) is { } author
            && ServiceLocator.TryResolve<QuestSessionModel>(out var quests)
            && ServiceLocator.TryResolve<IAbilityRepository>(out var abilities)
            && abilities.TryGetValue(damage.AbilityId, out var ability))
            tell(quests, author, ability.Id, damage);
    }

    /// <summary>Removes the character. A human player goes on as a spectator.</summary>
    private void SpawnOut()
    {
        ApplyEffect(settings.SpawnOutEffect);
        if (!ServiceLocator.TryResolve<MatchSessionModel>(out var session))
            return;

        if (playerEntity.IsHumanPlayer && ServiceLocator.TryResolve<BorvanePlayerSpawner>(out var spawner))
            spawner.SpawnSpectator(Owner!, playerEntity.PlayerId.Value ?? "", playerEntity.KillerEntity);

        session.PlayersInMatch.Remove(playerEntity);
        Network!.Objects.Despawn(Object);
    }
}
