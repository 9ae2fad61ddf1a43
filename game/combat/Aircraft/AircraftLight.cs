using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>Shows all players where an aircraft aims before it fires, by a light on the ground.</summary>
public sealed class AircraftLight : NetworkComponent
{
    private const float SendInterval = 0.1f;

    private readonly SyncValue<bool> isOn = new(false, SendInterval);
    private readonly SyncValue<bool> isFiring = new(false, SendInterval);
    private readonly SyncValue<Vector3> place = new(default, SendInterval);
    private IDisposable? following;

    public required AircraftBotBehaviour Pilot { get; init; }

    /// <summary>Seconds from when the light appears to the first shot.</summary>
    public float Warning => Pilot.Warning;

    /// <summary>Whether the aircraft aims at a target.</summary>
    public bool IsOn => isOn.Value;

    public bool IsFiring => isFiring.Value;

    /// <summary>On the ground.</summary>
    public Vector3 Place => place.Value;

    protected override void Register(NetworkMembers members) => members.Add(isOn, isFiring, place);

    protected override void ServerStarted() =>
        following = ServiceLocator.Resolve<IGameplayTimeService>().OnGameTick.Subscribe(this, _ =>
        {
            isOn.Value = Pilot.IsAiming;
            isFiring.Value = Pilot.IsAttacking;
            if (Pilot.IsAiming)
                place.Value = Pilot.GetAttackPosition().Flat();
        });

    protected override void ServerStopped() => following?.Dispose();
}
