namespace Borvane.Game.Items;

/// <summary>Something that lies about to be picked up.</summary>
public sealed class Collectible : NetworkComponent;
