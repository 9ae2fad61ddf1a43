using Borvane.Game.Core;

namespace Borvane.Game.Character;

/// <summary>A hero that bots come as.</summary>
public sealed class PlayerSpawnData : DataAsset
{
    [Stored]
    public ItemId CharacterItemId { get; private set; } = null!;
}
