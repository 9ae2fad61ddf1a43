namespace Borvane.Game.Core;

/// <summary>Which sides of a match a process plays.</summary>
public enum PlayMode
{
    /// <summary>Server and client in one: a host.</summary>
    ClientServer = 0,
    ClientOnly = 1,
    ServerOnly = 2,
}

/// <summary>The role of this process, for everybody whose work depends on it.</summary>
public sealed class PlayModeModel
{
    public PlayMode PlayMode { get; set; } = PlayMode.ClientOnly;
}
