namespace Borvane.Game.Core;

/// <summary>A repository whose assets go by typed ids.</summary>
public abstract class IdRepository<TValue> : ScriptableRepository<string, TValue>, IIdRepository
{
    [Stored]
    private ulong nextIntegerId;

    /// <summary>A number that no id has yet: whoever adds an asset takes it and counts on.</summary>
    public ulong NextIntegerId => nextIntegerId;
}
