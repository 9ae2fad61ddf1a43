using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Protocol.Matchmaking;

namespace Borvane.Game.Combat;

/// <summary>A character's abilities, as its input and the UI use them.</summary>
public interface IAbilityManager
{
    ReactiveCommand<AbilityType> OnTryActivateAbilityFail { get; }

    IReadOnlyReactiveProperty<AbilitySpec?>? GetAbilitySpec(AbilityType abilityType);
}

/// <summary>
/// A character's hero, support and gadget ability and its perks. The server holds them; the owner runs copies of those that
/// can be predicted.
/// </summary>
public sealed class AbilityManager : NetworkComponent, IAbilityManager
{
    private const float SendInterval = 0.1f;

    private readonly ReactivePropertySync<AbilitySpec?>[] abilitySpecs =
        [new(null, SendInterval), new(null, SendInterval), new(null, SendInterval)];

    private readonly ReactiveProperty<AbilitySpec?>[] predictedAbilitySpecs = [new(), new(), new()];
    private readonly SyncList<AbilitySpec?> perksAbilitySpecs = new(SendInterval);
    private readonly ReactiveProperty<IReadOnlyList<AbilitySpec?>> perksAbilitySpecsRx = new([]);
    private readonly List<PerksSlotData> perksLoadOutData = [];
    private readonly CompositeDisposable serverDisposables = [];
    private readonly CompositeDisposable clientOwnershipDisposables = [];
    private AbilitySystemCharacter? predictedAbilitySystemCharacter;

    public ReactiveCommand<AbilityType> OnTryActivateAbilityFail { get; } = new();

    public IReadOnlyList<PerksSlotData> PerksSlotData => perksLoadOutData;

    public IReadOnlyList<AbilitySpec?> PerksAbilitySpecs => perksAbilitySpecs;

    /// <summary>The perks. Subscribers are notified after every change.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyList<AbilitySpec?>> PerksAbilitySpecsRx => perksAbilitySpecsRx;

    public bool UsePredictedAbilitySpec => IsOwner && !IsServer;

    /// <summary>On the server: fills the slots from a load-out. Each one starts on its cooldown.</summary>
    public void Initialize(
        PlayerEntity playerEntity,
        AbstractAbilityScriptableObject? heroAbility,
        AbstractAbilityScriptableObject? supportAbility,
        AbstractAbilityScriptableObject? gadgetAbility,
        IReadOnlyList<PerksSlotData>? perksData)
    {
        var owner = playerEntity.AbilitySystemCharacter;
        ServiceLocator.TryResolve<QuestSessionModel>(out var quests);
        FillSlot(AbilityType.HeroAbility, heroAbility, owner);
        FillSlot(AbilityType.SupportAbility, supportAbility, owner);
        FillSlot(AbilityType.GadgetAbility, gadgetAbility, owner);
        if (gadgetAbility is { IsWip: false })
            quests?.UpdateGadgetAbility(playerEntity, gadgetAbility.Id);

        if (perksData is not null)
            AddPerks(playerEntity, owner, perksData, quests);
    }

    /// <summary>On a client: sets the ability system that runs the predicted abilities.</summary>
    public void InitializePrediction(AbilitySystemCharacter predictedAbilitySystem) => predictedAbilitySystemCharacter = predictedAbilitySystem;

    public IReadOnlyReactiveProperty<AbilitySpec?>? GetAbilitySpec(AbilityType abilityType)
    {
        var slot = (int)abilityType;
        if ((uint)slot >= (uint)abilitySpecs.Length)
            return null;

        return UsePredictedAbilitySpec && abilitySpecs[slot].Value is { SupportsClientPrediction: true }
            ? predictedAbilitySpecs[slot]
            : abilitySpecs[slot];
    }

    /// <summary>Returns the server's instance of an ability, even if the owner runs a predicted copy.</summary>
    public AbilitySpec? FindServerSpec(AbstractAbilityScriptableObject ability) =>
        TryGetAbilityType(ability, out var slot) ? abilitySpecs[(int)slot].Value : null;

    public void ActivateAbility(AbilityType abilityType)
    {
        var slot = (int)abilityType;
        if (UsePredictedAbilitySpec)
            Activate(predictedAbilitySpecs[slot].Value, abilityType, clientOwnershipDisposables);
        else if (IsServer)
            Activate(abilitySpecs[slot].Value, abilityType, serverDisposables);
    }

    public void EndAbility(AbilityType abilityType)
    {
        var slot = (int)abilityType;
        if (UsePredictedAbilitySpec)
            predictedAbilitySpecs[slot].Value?.EndAbility();
        else if (IsServer)
            abilitySpecs[slot].Value?.EndAbility();
    }

    public void EndPerksAbility()
    {
        foreach (var perk in perksAbilitySpecs)
            perk?.EndAbility();
    }

    /// <summary>On the server: runs an ability on another character, such as a knock-back.</summary>
    public void ApplyAbilityToTarget(PlayerEntity source, PlayerEntity target, AbstractAbilityScriptableObject ability)
    {
        if (!IsServer)
            return;

        var spec = ability.CreateSpec(target.AbilitySystemCharacter);
        if (spec is KnockBackAbilitySpec knockBack)
            knockBack.InitializeKnockBack(source.AbilitySystemCharacter, source.CharacterControl.MovementAbilityInputDirection);

        // Stops when the target is removed, not the source.
        spec.Run(target.AbilityManager.serverDisposables);
    }

    /// <summary>The slot that holds an ability.</summary>
    public bool TryGetAbilityType(AbstractAbilityScriptableObject? ability, out AbilityType abilityType)
    {
        var slot = abilitySpecs.FindIndex(spec => ReferenceEquals(spec.Value?.Ability, ability));
        abilityType = (AbilityType)Math.Max(0, slot);
        return slot >= 0;
    }

    protected override void Register(NetworkMembers members) =>
        members.Add(abilitySpecs[0], abilitySpecs[1], abilitySpecs[2], perksAbilitySpecs);

    protected override void Created() => perksAbilitySpecs.Changed += _ => perksAbilitySpecsRx.SetValueAndForceNotify(perksAbilitySpecs);

    protected override void ClientOwnershipChanged()
    {
        clientOwnershipDisposables.Clear();
        if (!UsePredictedAbilitySpec)
            return;

        for (var slot = 0; slot < abilitySpecs.Length; slot++)
        {
            var type = (AbilityType)slot;
            abilitySpecs[slot].Listen(this, clientOwnershipDisposables, spec => InitializePredictedAbility(spec, type));
        }
    }

    protected override void ClientStopped() => clientOwnershipDisposables.Clear();

    protected override void ServerStopped()
    {
        serverDisposables.Clear();
        foreach (var slot in abilitySpecs)
            slot.Value?.CancelAbility();

        foreach (var perk in perksAbilitySpecs)
            perk?.CancelAbility();
    }

    protected override void NetworkStopped()
    {
        perksLoadOutData.Clear();
        foreach (var predicted in predictedAbilitySpecs)
        {
            predicted.Value?.CancelAbility();
            predicted.Value = null;
        }
    }

    private static void StartCooldown(AbilitySpec spec)
    {
        if (spec.Ability.Cooldown is { } cooldown)
            spec.Owner.ApplyOwn(cooldown);
    }

    private void FillSlot(AbilityType slot, AbstractAbilityScriptableObject? ability, AbilitySystemCharacter owner)
    {
        if (ability is null or { IsWip: true })
            return;

        var spec = ability.CreateSpec(owner);
        abilitySpecs[(int)slot].Value = spec;
        StartCooldown(spec);
    }

    private void AddPerks(PlayerEntity playerEntity, AbilitySystemCharacter owner, IReadOnlyList<PerksSlotData> perksData, QuestSessionModel? quests)
    {
        perksLoadOutData.AddRange(perksData);
        var items = ServiceLocator.Resolve<IItemRepository>();
        var abilities = ServiceLocator.Resolve<IAbilityRepository>();
        var ids = new List<AbilityId>();
        foreach (var data in perksData)
        {
            if (!items.TryGetValue(data.ItemId, out var item)
                || item is not AbilityItemData abilityItem
                || !abilities.TryGetValue(abilityItem.AbilityId.Id, out var ability)
                || ability is not PerkAbilityScriptableObject perk)
                continue;

            perksAbilitySpecs.Add(perk.CreateSpec(owner));
            ids.Add(perk.Id);
        }

        quests?.UpdatePerksAbilities(playerEntity, ids);
        foreach (var spec in perksAbilitySpecs)
            spec!.InitializeAbility();

        foreach (var spec in perksAbilitySpecs)
            spec!.Run(serverDisposables);
    }

    private void InitializePredictedAbility(AbilitySpec? spec, AbilityType abilityType)
    {
        var predicted = predictedAbilitySpecs[(int)abilityType];
        if (spec is not { SupportsClientPrediction: true })
        {
            predicted.Value = null;
            return;
        }

        if (ReferenceEquals(predicted.Value?.Ability, spec.Ability) || spec.Ability.IsWip)
            return;

        var copy = spec.Ability.CreateSpec(predictedAbilitySystemCharacter!);
        predicted.Value = copy;
        StartCooldown(copy);
    }

    private void Activate(AbilitySpec? spec, AbilityType abilityType, CompositeDisposable group)
    {
        if (spec is null)
            return;

        spec.Run(group, hasRun =>
        {
            if (!hasRun)
                OnTryActivateAbilityFail.Execute(abilityType);
        });
    }
}
