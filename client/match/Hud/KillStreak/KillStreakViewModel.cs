using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Hud;

/// <summary>How far the player is from calling his aircraft, once in a match, by eliminating opponents.</summary>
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

    /// <summary>The player holds its key.</summary>
    public IReadOnlyReactiveProperty<bool> WasCastingSupportAbility => wasCastingSupportAbility;

    /// <summary>No aircraft comes to whoever is in a house.</summary>
    public IReadOnlyReactiveProperty<bool> CanActivateAbility => canActivateAbility;

    public IReadOnlyReactiveProperty<int> KillCount => killCount;

    public IReadOnlyReactiveProperty<int> RequiredKillCount => requiredKillCount;

    /// <summary>Whole seconds for which the aircraft still fights.</summary>
    public IReadOnlyReactiveProperty<int> ActiveCountdown => activeCountdown;

    /// <summary>The state last: whoever hears of it reads the others.</summary>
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
