using Borvane.Engine;

namespace WQZ.Utility.GameEvents.Base;

/// <summary>An event that an asset names, so that who raises it and who hears it need not know each other.</summary>
public sealed class GameEvent : DataAsset
{
    private readonly List<GameEventListener> gameEventListeners = [];

    /// <summary>What runs after the listeners, in order.</summary>
    public List<Action> Event { get; } = [];

    /// <summary>Tells the listeners, the newest first. Those that come or go meanwhile count from the next time on.</summary>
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

/// <summary>Answers an event while it is enabled.</summary>
public sealed class GameEventListener(GameEvent gameEvent, params Action[] response) : Component
{
    public void OnEventRaised() => Array.ForEach(response, action => action());

    protected override void Enabled() => gameEvent.RegisterListener(this);

    protected override void Disabled() => gameEvent.UnregisterListener(this);
}
