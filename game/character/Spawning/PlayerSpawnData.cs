using Borvane.Game.Core;

namespace Borvane.Game.Character;

/// <summary>A hero that bots may have.</summary>
public sealed class PlayerSpawnData : DataAsset
{
    [Stored]
    public ItemId CharacterItemId { get; private set; } = null!;
}
