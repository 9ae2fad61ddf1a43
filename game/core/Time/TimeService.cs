namespace Borvane.Game.Core;

/// <summary>
/// Provides the network's ticks and the world's frames as streams. Without a network, every frame is a tick. Game ticks begin
/// with the match and go on after its end.
/// </summary>
public sealed class TimeService : ITimeService, IGameplayTimeService
{
    private readonly World world;
    private readonly Pulse<double> update;
    private readonly Pulse<double> gameUpdate;
    private TimeManager? timeManager;

    public TimeService(IObservable<bool> isInGame)
    {
        world = World.Current;
        update = new Pulse<double>(world);
        gameUpdate = new Pulse<double>(world);
        OnGameTick = new GatedPulse(world.Ticks.Ticked, isInGame);
        isInGame.Subscribe(value => IsInGame = value);
        world.Updates.Add(RaiseFrame, this);
    }

    public IObservable<double> OnTick => world.Ticks.Ticked;

    public IObservable<double> OnPostTick => world.Ticks.PostTicked;

    public IObservable<double> OnGameTick { get; }

    public IObservable<double> OnUpdate => update;

    public IObservable<double> OnGameUpdate => gameUpdate;

    public bool IsInGame { get; private set; }

    public double DeltaTime => world.Clock.Delta;

    public uint Tick => timeManager?.LocalTick ?? 0;

    public double TickDelta => timeManager?.TickDelta ?? 0;

    public void SetTimeManager(TimeManager? time) => timeManager = time;

    private void RaiseFrame(float delta)
    {
        update.Raise(delta);
        if (IsInGame)
            gameUpdate.Raise(delta);
    }

    /// <summary>
    /// Calls each handler from the moment when the gate is open, and goes on when the gate closes again.
    /// </summary>
    private sealed class GatedPulse(Pulse<double> source, IObservable<bool> gate) : IPulse<double>
    {
        public IDisposable Subscribe(IObserver<double> observer) => Add(observer.OnNext, observer);

        public IDisposable Add(Action<double> action, object? owner)
        {
            var joined = new SingleAssignmentDisposable();
            var watch = new SingleAssignmentDisposable();
            var isOpen = false;
            watch.Disposable = gate.Subscribe(value =>
            {
                if (!value || isOpen)
                    return;

                isOpen = true;
                joined.Disposable = source.Add(action, owner);
                watch.Dispose();
            });
            return new CompositeDisposable(watch, joined);
        }
    }
}
