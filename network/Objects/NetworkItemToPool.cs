using Borvane.Engine;

namespace Borvane.Network;

/// <summary>Says on a template's root how many of it a server makes before the match begins.</summary>
public sealed class NetworkItemToPool : Component
{
    public bool ForceLoad { get; init; }

    public int PoolCount { get; init; }
}
