namespace Borvane.Game.Combat;

/// <summary>
/// Lets everybody see an aircraft arrive, hover and leave. How long the first and the last take, the server keeps to as well.
/// </summary>
public sealed class AircraftAnimator : NetworkComponent
{
    private readonly CompositeDisposable clientDisposables = [];

    /// <summary>Moves what is seen of the aircraft.</summary>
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
