using System.Diagnostics.CodeAnalysis;
using Borvane.Game.Bots;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>The pilot of an aircraft: on the server, from its arrival to its departure.</summary>
public sealed class AircraftBotBehaviour : BotInput
{
    private readonly CompositeDisposable serverDisposables = [];
    private readonly Predicate<BotBehaviour> isTarget;
    private TreeRunner tree = null!;
    private AircraftEntity aircraft = null!;
    private IDisposable? thinking;

    public AircraftBotBehaviour()
    {
        isTarget = other => other.PlayerEntity != Caster && !other.IsInCover && other.PlayerEntity.IsAlive.Value;
        IsEnabled = false;
    }

    /// <summary>The character that called the aircraft and that it protects.</summary>
    public PlayerEntity? Caster { get; set; }

    /// <summary>Seconds for which it only aims, before each burst.</summary>
    public float Warning => aircraft.Data.Warning;

    public override NavigationAgent MovementAgent => field ??= Get<NavigationAgent>()!;

    public override float MoveSpeed => aircraft.AircraftControl.MoveSpeed;

    /// <summary>Finds the enemy that is nearest to the caster, not to the aircraft, because the aircraft protects its caster.</summary>
    public override bool TryGetNearestEnemy([NotNullWhen(true)] out BotBehaviour? enemy)
    {
        enemy = ServiceLocator.Resolve<InstancesManager<BotBehaviour>>().Instances.FindNearest(Caster!.Position, ItemFilteringMaxDistance, isTarget);
        return enemy is { IsDestroyed: false };
    }

    protected override void Created()
    {
        aircraft = Get<AircraftEntity>()!;
        tree = new TreeRunner(this);
    }

    protected override void ServerStarted() => aircraft.CurrentState.Listen(this, serverDisposables, _ => Switch());

    protected override void ServerOwnershipChanged() => Switch();

    protected override void Enabled()
    {
        tree.Begin(aircraft.Data.Tree);
        thinking = ServiceLocator.Resolve<IGameplayTimeService>().OnGameTick.Subscribe(this, _ => tree.Tick());
    }

    /// <summary>Releases all controls.</summary>
    protected override void Disabled()
    {
        thinking?.Dispose();
        tree.End();
        Move(Vector2.Zero);
    }

    protected override void ServerStopped()
    {
        serverDisposables.Clear();
        IsEnabled = false;
        Caster = null;
        ResetInputImmediate();
        ForgetInput();
    }

    private void Switch()
    {
        var isFlown = aircraft.CurrentState.Value == AircraftState.Active && !IsHumanPlayer;
        MovementAgent.IsEnabled = isFlown;
        Get<NavMeshAgentSync>()!.IsEnabled = isFlown;
        IsEnabled = isFlown;
    }
}
