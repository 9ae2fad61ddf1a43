using Borvane.Game.Core;

namespace Borvane.Game.Character;

/// <summary>Teams of characters. Humans are teams of one, bots are none.</summary>
public static class PlayerEntityExtensions
{
    public static bool IsFriendly(this PlayerEntity character, PlayerEntity target) => character.TeamId.Value == target.TeamId.Value;

    public static bool IsBot(this PlayerEntity character) => character.TeamId.Value == Constants.TEAM_ID_BOT;

    public static bool IsNpc(this PlayerEntity character) => character.TeamId.Value == Constants.TEAM_ID_NPC;
}
