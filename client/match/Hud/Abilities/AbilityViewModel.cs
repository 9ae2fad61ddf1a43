using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Hud;

/// <summary>The ability in one slot of the followed character, and whether it could be used now.</summary>
public sealed class AbilityViewModel : IDisposable
{
    private readonly CompositeDisposable disposables = [];
    private readonly CompositeDisposable activatedDisposables = [];
    private readonly SerialDisposable onTryActivateAbilityFailDisposable = new();
    private readonly ReactiveProperty<bool> isTrackedPlayerFriendly = new();
    private readonly ReactiveProperty<AbilityManager?> abilityManager = new();
    private readonly ReactiveProperty<AbilitySpec?> currentAbilitySpec = new();
    private readonly ReactiveProperty<State> state = new();
    private readonly ReactiveProperty<float> activeTimerNormalized = new();
    private readonly ReactiveProperty<int> cooldownTimer = new();
    private readonly ReactiveProperty<float> cooldownTimerNormalized = new();
    private readonly AbilityViewType viewType;
    private PlayerEntity? tracked;

    public AbilityViewModel(AbilityViewType viewType)
    {
        this.viewType = viewType;
        AbilityType = GetAbilityType(viewType);
        ServiceLocator.Resolve<PlayerManager>().TrackedEntity.Listen(this, disposables, Follow);
    }

    public enum AbilityViewType
    {
        ReloadAbility = 0,
        HeroAbility = 1,
        SupportAbility = 2,
        GadgetAbility = 3,
    }

    public enum State
    {
        Disabled = 0,
        Normal = 1,
        Activated = 2,
        Cooldown = 3,
    }

    /// <summary>Null for the reload.</summary>
    public AbilityType? AbilityType { get; }

    /// <summary>Runs when the player tries to use the ability and can't.</summary>
    public ReactiveCommand OnTryActivateAbilityFail { get; } = new();

    public IReadOnlyReactiveProperty<bool> IsTrackedPlayerFriendly => isTrackedPlayerFriendly;

    public IReadOnlyReactiveProperty<AbilitySpec?> AbilitySpec => currentAbilitySpec;

    public IReadOnlyReactiveProperty<State> CurrentState => state;

    /// <summary>The share of its duration that an active ability has left.</summary>
    public IReadOnlyReactiveProperty<float> ActiveTimerNormalized => activeTimerNormalized;

    /// <summary>Whole seconds until the ability can be used again.</summary>
    public IReadOnlyReactiveProperty<int> CooldownTimer => cooldownTimer;

    public IReadOnlyReactiveProperty<float> CooldownTimerNormalized => cooldownTimerNormalized;

    /// <summary>How many gadgets are left; -1 for other abilities.</summary>
    public int Charges => IsGadget && tracked is not null ? (int)tracked.CurrentGadgetCharge.Value : -1;

    private bool IsGadget => viewType == AbilityViewType.GadgetAbility;

    public static AbilityType? GetAbilityType(AbilityViewType viewType) => viewType switch
    {
        AbilityViewType.HeroAbility => Game.Combat.AbilityType.HeroAbility,
        AbilityViewType.SupportAbility => Game.Combat.AbilityType.SupportAbility,
        AbilityViewType.GadgetAbility => Game.Combat.AbilityType.GadgetAbility,
        _ => null,
    };

    public void Activate()
    {
        Deactivate();
        World.Current.Updates.Listen(this, activatedDisposables, _ => Refresh());
        abilityManager.Listen(this, activatedDisposables, manager =>
            onTryActivateAbilityFailDisposable.Disposable = manager?.OnTryActivateAbilityFail.Subscribe(this, HandleOnTryActivateAbilityFail));
        activatedDisposables.Add(Disposable.Create(() => onTryActivateAbilityFailDisposable.Disposable = null));
    }

    public void Deactivate() => activatedDisposables.Clear();

    public void Dispose()
    {
        activatedDisposables.Dispose();
        disposables.Dispose();
        onTryActivateAbilityFailDisposable.Dispose();
    }

    private void Follow(PlayerEntity? player)
    {
        tracked = player;
        isTrackedPlayerFriendly.Value = TeamUtility.IsFriendly(player);
        abilityManager.Value = player?.AbilityManager;
        currentAbilitySpec.Value = FindSpec();
    }

    /// <summary>Looked up in each frame: the owner gets a predicted copy once the server has sent the ability.</summary>
    private AbilitySpec? FindSpec() => AbilityType is { } type
        ? tracked?.AbilityManager.GetAbilitySpec(type)?.Value
        : tracked?.WeaponManager.GetReloadAbilitySpec().Value;

    private void Refresh()
    {
        currentAbilitySpec.Value = FindSpec();
        if (currentAbilitySpec.Value is not { } spec)
            return;

        UpdateCooldownTimer(spec);
        if (cooldownTimer.Value > 0)
        {
            state.Value = State.Cooldown;
        }
        else if (!IsInUse(spec))
        {
            state.Value = CanBeUsed(spec) ? State.Normal : State.Disabled;
        }
        else
        {
            UpdateActiveTimer(spec);
            state.Value = State.Activated;
        }
    }

    private bool IsInUse(AbilitySpec spec) => spec.IsActive.Value || (IsGadget && tracked!.GadgetManager.IsGadgetAbilityWindingUp);

    private bool CanBeUsed(AbilitySpec spec) => spec.CanActivateAbility() && !(IsGadget && tracked!.CharacterControl.IsHandBusy);

    private void UpdateActiveTimer(AbilitySpec spec)
    {
        var (remaining, total) = spec.CheckActive();
        activeTimerNormalized.Value = total == 0 ? 0 : remaining / total;
    }

    private void UpdateCooldownTimer(AbilitySpec spec)
    {
        var (remaining, total) = spec.CheckCooldown();

        // Once all gadgets are used, the cooldown is the time until there are new ones.
        if (Charges == 0 && tracked!.GadgetManager.PredictedReloadAbilitySpec.Value is { } reload)
            (remaining, total) = reload.CheckCooldown();

        // An aircraft depends on eliminations and not on time, so no cooldown is shown until there are enough.
        if (spec is SummonAircraftAbilitySpec aircraft && tracked!.KillCount.Value < aircraft.RequiredKillCount)
            total = 0;

        cooldownTimer.Value = total == 0 ? 0 : (int)MathF.Ceiling(remaining);
        cooldownTimerNormalized.Value = total == 0 ? 0 : remaining / total;
    }

    private void HandleOnTryActivateAbilityFail(AbilityType abilityType)
    {
        if (AbilityType == abilityType)
            OnTryActivateAbilityFail.Execute(Unit.Default);
    }
}
