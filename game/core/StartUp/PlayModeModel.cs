namespace Borvane.Game.Core;

/// <summary>Whether a process runs a client, a server or both.</summary>
public enum PlayMode
{
    /// <summary>Server and client in one: a host.</summary>
    ClientServer = 0,
    ClientOnly = 1,
    ServerOnly = 2,
}

/// <summary>The play mode of this process.</summary>
public sealed class PlayModeModel
{
    public PlayMode PlayMode { get; set; } = PlayMode.ClientOnly;
}
