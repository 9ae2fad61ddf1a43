namespace Borvane.Game.Core;

/// <summary>A repository whose assets are identified by typed ids.</summary>
public abstract class IdRepository<TValue> : ScriptableRepository<string, TValue>, IIdRepository
{
    /// <summary>The next free integer id. Increase it after using it for a new asset.</summary>
    [Stored]
    public ulong NextIntegerId { get; private set; }
}
