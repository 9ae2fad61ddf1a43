namespace Borvane.Game.Combat;

/// <summary>
/// An event of the match, as an asset that its senders and listeners refer to. One asset serves all characters, so listeners have
/// to check the context.
/// </summary>
public abstract class GameplayEvent<T> : DataAsset
{
    /// <summary>Raised on the peer where the event happens.</summary>
    public event Action<T>? OnServerTrigger;

    /// <summary>Raised on clients when the server reports the event.</summary>
    public event Action<T>? OnClientTrigger;

    public void TriggerServer(T context) => OnServerTrigger?.Invoke(context);

    public void TriggerClient(T context) => OnClientTrigger?.Invoke(context);
}
