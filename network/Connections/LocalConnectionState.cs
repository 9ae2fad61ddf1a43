namespace Borvane.Network;

/// <summary>How far this side's server or client is.</summary>
public enum LocalConnectionState
{
    Stopped = 0,
    Starting = 1,
    Started = 2,
    Stopping = 3,
}
