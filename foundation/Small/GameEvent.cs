using Borvane.Engine;

namespace WQZ.Utility.GameEvents.Base;

/// <summary>An event that is an asset, so that its sender and its listeners don't depend on each other.</summary>
public sealed class GameEvent : DataAsset
{
    private readonly List<GameEventListener> gameEventListeners = [];

    /// <summary>Actions that run after the listeners, in order.</summary>
    public List<Action> Event { get; } = [];

    /// <summary>Notifies the listeners, the newest first. Those that are added or removed during this count from the next time.</summary>
    public void Raise()
    {
        foreach (var listener in gameEventListeners.ToArray().Reverse())
            listener.OnEventRaised();

        Event.ForEach(action => action());
    }

    public void RegisterListener(GameEventListener listener)
    {
        if (!gameEventListeners.Contains(listener))
            gameEventListeners.Add(listener);
    }

    public void UnregisterListener(GameEventListener listener) => gameEventListeners.Remove(listener);
}

/// <summary>Responds to an event while it is enabled.</summary>
public sealed class GameEventListener(GameEvent gameEvent, params Action[] response) : Component
{
    public void OnEventRaised() => Array.ForEach(response, action => action());

    protected override void Enabled() => gameEvent.RegisterListener(this);

    protected override void Disabled() => gameEvent.UnregisterListener(this);
}
