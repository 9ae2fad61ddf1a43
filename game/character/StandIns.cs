// The characters' own files replace these as they come: delete a type here when its own file is there.
namespace Borvane.Game.Character
{
    /// <summary>A character in a match.</summary>
    public sealed class PlayerEntity : NetworkComponent;

    /// <summary>A player who watches.</summary>
    public sealed class SpectatorEntity : NetworkComponent;
}

namespace Borvane.Game.Items
{
    /// <summary>What moves a character that nobody plays.</summary>
    public sealed class BotBehaviour : NetworkComponent;

    /// <summary>Something that lies about to be picked up.</summary>
    public sealed class Collectible : NetworkComponent;
}

namespace Borvane.Game.Core
{
    /// <summary>What the players of a match did, as far as quests count it.</summary>
    public sealed class QuestSessionModel
    {
        public void Reset()
        {
        }
    }
}
