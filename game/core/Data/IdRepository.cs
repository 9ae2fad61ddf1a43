namespace Borvane.Game.Core;

/// <summary>A repository whose assets go by typed ids.</summary>
public abstract class IdRepository<TValue> : ScriptableRepository<string, TValue>, IIdRepository
{
    /// <summary>A number that no id has yet: whoever adds an asset takes it and counts on.</summary>
    [Stored]
    public ulong NextIntegerId { get; private set; }
}
