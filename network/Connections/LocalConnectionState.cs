namespace Borvane.Network;

/// <summary>The state of this process's server or client.</summary>
public enum LocalConnectionState
{
    Stopped = 0,
    Starting = 1,
    Started = 2,
    Stopping = 3,
}
