namespace Borvane.Network;

/// <summary>The moment of the server that a client shows: a tick, minus so many percent of one.</summary>
public readonly record struct ViewTick(uint Tick, double Percent);
