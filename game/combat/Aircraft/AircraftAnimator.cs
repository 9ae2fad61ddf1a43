namespace Borvane.Game.Combat;

/// <summary>
/// Plays an aircraft's arrival, hovering and departure on clients. The server uses the lengths of the arrival and departure too.
/// </summary>
public sealed class AircraftAnimator : NetworkComponent
{
    private readonly CompositeDisposable clientDisposables = [];

    /// <summary>Plays the animations that move the aircraft's model.</summary>
    public Director? Director { get; init; }

    public Timeline SpawnInAnimation { get; init; } = AircraftTimelines.Arrival;

    public Timeline IdleAnimation { get; init; } = AircraftTimelines.Hovering;

    public Timeline SpawnOutAnimation { get; init; } = AircraftTimelines.Departure;

    public Timeline? CurrentAnimation { get; private set; }

    protected override void ClientStarted() => Get<AircraftEntity>()!.CurrentState.Listen(this, clientDisposables, state =>
    {
        switch (state)
        {
            case AircraftState.SpawnIn:
                Play(SpawnInAnimation, TimelineEnd.Hold);
                break;
            case AircraftState.Active:
                Play(IdleAnimation, TimelineEnd.Loop);
                break;
            case AircraftState.SpawnOut:
                Play(SpawnOutAnimation, TimelineEnd.Hold);
                break;
        }
    });

    protected override void ClientStopped()
    {
        clientDisposables.Clear();
        CurrentAnimation = null;
    }

    private void Play(Timeline animation, TimelineEnd end)
    {
        CurrentAnimation = animation;
        Director?.Play(animation, end);
    }
}
