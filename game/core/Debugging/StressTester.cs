namespace Borvane.Game.Core;

/// <summary>Marks an object that is in a scene for load tests.</summary>
public sealed class StressTester : Component;
