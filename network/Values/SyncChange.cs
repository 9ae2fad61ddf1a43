namespace Borvane.Network;

public enum SyncOperation : byte
{
    Add,
    Insert,
    Set,
    Remove,
    Clear,
}

/// <summary>One change of a synchronized collection, and whether this process made it as the server.</summary>
public readonly record struct SyncChange<TKey, TValue>(SyncOperation Operation, TKey Key, TValue Value, bool AsServer);
