using Borvane.Game.Core;

namespace Borvane.Game.Abilities;

/// <summary>
/// The ability system of an object, such as a character, an aircraft or the ring. The server runs it, and every client receives
/// its effects and tags. A character has a second, predicted copy that only its owner uses.
/// </summary>
public sealed class AbilitySystemCharacter : NetworkComponent
{
    /// <summary>
    /// The most ticks by which received effects advance at once, so that a jump of the server's tick can't stall its clients.
    /// </summary>
    private const int MostAged = 300;

    private static readonly WorldLocal<List<AbilitySystemCharacter>> AllInstances = new(() => []);

    private readonly SyncList<GameplayEffectContainer> appliedGameplayEffects = new();
    private readonly SyncSet<GameplayTag> grantedGameplayTags = new();
    private readonly CompositeDisposable serverDisposables = [];
    private readonly CompositeDisposable clientDisposables = [];
    private readonly InputTime inputTime;
    private ViewTick lastClientTick;
    private bool hasGameBegun;

    public AbilitySystemCharacter() => inputTime = new(this);

    /// <summary>Raised by a predicted copy for every spec that is applied to it.</summary>
    public event Action<GameplayEffectSpec>? OnApplyEffectToSelf;

    /// <summary>Raised by a predicted copy for every spec that is removed from it.</summary>
    public event Action<GameplayEffectSpec>? OnRemoveEffectFromSelf;

    /// <summary>All enabled ability systems of the world, without predicted copies.</summary>
    public static IReadOnlyList<AbilitySystemCharacter> Instances => AllInstances.Value;

    public required BaseAttributeComponent AttributeComponent { get; init; }

    public float CharacterLevel { get; init; } = 1;

    /// <summary>Where projectiles leave the character.</summary>
    public SceneObject? ProjectileMount { get; init; }

    public bool IsPredicted { get; init; }

    public List<GameplayEffectContainer> PredictedAppliedGameplayEffects { get; } = [];

    public HashSet<GameplayTag> PredictedGrantedGameplayTags { get; } = [];

    /// <summary>The position from which abilities are aimed. The character's controller sets it and the orientation.</summary>
    public Vector3 AbilityPosition { get; set; }

    public Quaternion AbilityOrientation { get; set; } = Quaternion.Identity;

    /// <summary>The tick of the last input that the character ran. It becomes part of the id of stored effects.</summary>
    public uint LastReplicateTick
    {
        get;
        set
        {
            field = value;
            inputTime.Run(value);
        }
    }

    /// <summary>The clock of this character's abilities.</summary>
    public IGameplayTimeService AbilityTime => inputTime;

    /// <summary>
    /// The server tick that the owner saw when it made the input that runs now. It is sent with the input, and the server rewinds
    /// targets to it.
    /// </summary>
    public ViewTick LastClientTick
    {
        get => IsServer && !IsOwner ? lastClientTick : Time?.ViewTick ?? default;
        set => lastClientTick = value;
    }

    public IList<GameplayEffectContainer> AppliedGameplayEffects => System.AppliedGameplayEffects;

    public ISet<GameplayTag> GrantedGameplayTags => System.GrantedGameplayTags;

    public float Level => System.Level;

    /// <summary>Created on first use, as other components may need it before this one is initialized.</summary>
    internal AbilitySystem System => field ??= new AbilitySystem(
        AttributeComponent,
        CharacterLevel,
        this,
        IsPredicted ? PredictedAppliedGameplayEffects : appliedGameplayEffects,
        IsPredicted ? PredictedGrantedGameplayTags : grantedGameplayTags);

    public GameplayEffectSpec MakeOutgoingSpec(GameplayEffectScriptableObject abilityCost, float? level = null) =>
        System.MakeOutgoingSpec(abilityCost, level);

    /// <summary>On a client only predicted copies apply effects themselves; all other effects come from the server.</summary>
    public void ApplyGameplayEffectSpecToSelf(GameplayEffectSpec geSpec)
    {
        if (!IsPredicted && IsSpawned && !IsServer)
            return;

        System.ApplyGameplayEffectSpecToSelf(geSpec, -1);
        if (IsPredicted)
            OnApplyEffectToSelf?.Invoke(geSpec);
    }

    /// <summary>Applies an effect at level 1, with this character as its source.</summary>
    public GameplayEffectSpec ApplyOwn(GameplayEffectScriptableObject effect)
    {
        var spec = MakeOutgoingSpec(effect, 1);
        ApplyGameplayEffectSpecToSelf(spec);
        return spec;
    }

    public void RemoveGameplayEffectSpecFromSelf(GameplayEffectSpec geSpec)
    {
        // Once the server has confirmed the effect, the owner's list holds the server's spec instead.
        System.RemoveGameplayEffectSpecFromSelf((IsPredicted ? System.FindSpec(geSpec) : null) ?? geSpec);
        if (IsPredicted)
            OnRemoveEffectFromSelf?.Invoke(geSpec);
    }

    public void ReplayApplyGameplayEffectSpecToSelf(GameplayEffectSpec geSpec, int replayTick) =>
        System.ReplayApplyGameplayEffectSpecToSelf(geSpec, replayTick);

    public void ReplayRemoveGameplayEffectSpecFromSelf(GameplayEffectSpec geSpec)
    {
        if (System.FindSpec(geSpec) is { } stored)
            RemoveGameplayEffectSpecFromSelf(stored);
    }

    public void SystemUpdate(double deltaTime, bool replay) => System.SystemUpdate(deltaTime, replay);

    public void ForceRefreshTagEvents() => System.ForceRefreshTagEvents();

    public bool CheckTagRequirementsMet(GameplayTagRequirements tagRequirements) => System.CheckTagRequirementsMet(tagRequirements);

    /// <inheritdoc cref="AbilitySystem.RegisterEvent"/>
    public void RegisterEvent(Action<ISet<GameplayTag>> action, int priority) => System.RegisterEvent(action, priority);

    public void UnregisterEvent(Action<ISet<GameplayTag>> action) => System.UnregisterEvent(action);

    internal void AddGrantedTag(GameplayTag grantedTag) => System.AddGrantedTag(grantedTag);

    internal void RemoveGrantedTag(GameplayTag grantedTag) => System.RemoveGrantedTag(grantedTag);

    /// <summary>
    /// Returns the longest remaining time of the effects that grant one of the tags; <see cref="float.MaxValue"/> for an infinite
    /// one.
    /// </summary>
    public GameplayEffectTimeData GetGameplayEffectTimeData(GameplayTag[] targetTags)
    {
        var longest = default(GameplayEffectTimeData);
        for (var i = 0; i < AppliedGameplayEffects.Count; i++)
        {
            var spec = AppliedGameplayEffects[i].spec;
            if (!Grants(spec.GameplayEffect, targetTags))
                continue;

            if (spec.GameplayEffect.GameplayEffect.DurationPolicy == DurationPolicy.Infinite)
                return new(float.MaxValue, 0);

            if (spec.DurationRemaining > longest.TimeRemaining)
                longest = new(spec.DurationRemaining, spec.TotalDuration);
        }

        return longest;
    }

    protected override void Register(NetworkMembers members) => members.Add(appliedGameplayEffects, grantedGameplayTags);

    protected override void Enabled()
    {
        if (!IsPredicted)
            AllInstances.Value.Add(this);
    }

    protected override void Disabled() => AllInstances.Value.Remove(this);

    protected override void ServerStarted()
    {
        if (!IsPredicted)
            ServiceLocator.Resolve<IGameplayTimeService>().OnGameTick.Listen(this, serverDisposables, length => SystemUpdate(length, false));
    }

    protected override void ClientStarted()
    {
        if (!IsServer && !IsPredicted)
            clientDisposables.Add(Network!.Objects.Aged.Add(Age, this));
    }

    protected override void ClientStopped()
    {
        clientDisposables.Clear();
        hasGameBegun = false;
    }

    protected override void NetworkStopped()
    {
        serverDisposables.Clear();
        PredictedAppliedGameplayEffects.Clear();
        PredictedGrantedGameplayTags.Clear();
        LastReplicateTick = 0;
        lastClientTick = default;
    }

    private static bool Grants(GameplayEffectScriptableObject effect, GameplayTag[] targetTags)
    {
        foreach (var tag in effect.GameplayEffectTags.GrantedTags)
        {
            if (Array.IndexOf(targetTags, tag) >= 0)
                return true;
        }

        return false;
    }

    /// <summary>
    /// Advances the timers of received effects, as the server only sends other changes. As on the server, they start when the
    /// match is in game and go on after its end.
    /// </summary>
    private void Age(int ticks)
    {
        hasGameBegun |= AbilityTime.IsInGame;
        if (!hasGameBegun)
            return;

        ticks = Math.Min(ticks, MostAged);
        var length = (float)Time!.TickDelta;
        foreach (var container in appliedGameplayEffects)
        {
            var spec = container.spec;
            spec.IsActive = CheckTagRequirementsMet(spec.GameplayEffect.GameplayEffectTags.OngoingTagRequirements);
            for (var i = 0; i < ticks; i++)
            {
                spec.UpdateRemainingDuration(length);
                if (spec.IsActive)
                    spec.TickPeriodic(length, out _);
            }
        }
    }
}
