using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Hud;

/// <summary>The player's progress towards the aircraft, which can be called once in a life after enough eliminations.</summary>
public sealed class KillStreakViewModel
{
    private readonly ReactiveProperty<State> currentState = new();
    private readonly ReactiveProperty<bool> wasCastingSupportAbility = new();
    private readonly ReactiveProperty<bool> canActivateAbility = new();
    private readonly ReactiveProperty<int> killCount = new();
    private readonly ReactiveProperty<int> requiredKillCount = new();
    private readonly ReactiveProperty<int> activeCountdown = new();
    private readonly PlayerManager players = ServiceLocator.Resolve<PlayerManager>();

    public KillStreakViewModel(CompositeDisposable disposables) => World.Current.Updates.Listen(this, disposables, _ => Refresh());

    public enum State
    {
        Inactive = 0,
        InProgress = 1,
        Ready = 2,
        Activated = 3,
        Completed = 4,
    }

    public IReadOnlyReactiveProperty<State> CurrentState => currentState;

    /// <summary>Whether the player holds the key for the aircraft.</summary>
    public IReadOnlyReactiveProperty<bool> WasCastingSupportAbility => wasCastingSupportAbility;

    /// <summary>False inside a house, where no aircraft can be called.</summary>
    public IReadOnlyReactiveProperty<bool> CanActivateAbility => canActivateAbility;

    public IReadOnlyReactiveProperty<int> KillCount => killCount;

    public IReadOnlyReactiveProperty<int> RequiredKillCount => requiredKillCount;

    /// <summary>Whole seconds for which the aircraft still fights.</summary>
    public IReadOnlyReactiveProperty<int> ActiveCountdown => activeCountdown;

    /// <summary>Sets the state last, because its listeners read the other values.</summary>
    private void Refresh()
    {
        var player = players.PlayerEntity.Value;
        var call = player?.AbilityManager.GetAbilitySpec(AbilityType.SupportAbility)?.Value as SummonAircraftAbilitySpec;
        wasCastingSupportAbility.Value = player?.CharacterControl.WasCastingSupportAbility == true;
        canActivateAbility.Value = player is not null && player.XrayObject is not { IsInInterior: true };
        killCount.Value = (int)(player?.KillCount.Value ?? 0);
        requiredKillCount.Value = call?.RequiredKillCount ?? 0;
        activeCountdown.Value = (int)(call?.Timer.Value ?? 0);
        currentState.Value = call switch
        {
            { Timer.Value: > 0 } => State.Activated,
            { Casted: true } => State.Completed,
            _ when killCount.Value < 1 => State.Inactive,
            _ => killCount.Value < requiredKillCount.Value ? State.InProgress : State.Ready,
        };
    }
}
