namespace Borvane.Game.Core;

/// <summary>Marks an object that stands in a scene to put load on it.</summary>
public sealed class StressTester : Component;
