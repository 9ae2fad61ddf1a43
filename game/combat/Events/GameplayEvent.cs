namespace Borvane.Game.Combat;

/// <summary>
/// Something that happens in a match, as one asset that everybody who raises it and everybody who listens names. It serves
/// all characters: listeners look at the context.
/// </summary>
public abstract class GameplayEvent<T> : DataAsset
{
    /// <summary>Raised where it happens.</summary>
    public event Action<T>? OnServerTrigger;

    /// <summary>Raised on clients when the server has told them.</summary>
    public event Action<T>? OnClientTrigger;

    public void TriggerServer(T context) => OnServerTrigger?.Invoke(context);

    public void TriggerClient(T context) => OnClientTrigger?.Invoke(context);
}
