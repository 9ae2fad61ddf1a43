namespace Borvane.Network;

/// <summary>The server's moment that a client has on its screen: a tick, and how much of it has passed in percent.</summary>
public readonly record struct ViewTick(uint Tick, double Percent);
