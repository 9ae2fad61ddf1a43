using Borvane.Engine;

namespace Borvane.Network;

/// <summary>On the root of a template: how many instances a server creates before the match begins.</summary>
public sealed class NetworkItemToPool : Component
{
    public bool ForceLoad { get; init; }

    public int PoolCount { get; init; }
}
