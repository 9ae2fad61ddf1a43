using Borvane.Game.Core;

namespace Borvane.Game.Character;

/// <summary>Teams of characters. Each human player is a team of its own. Bots share one team id, but fight each other too.</summary>
public static class PlayerEntityExtensions
{
    public static bool IsFriendly(this PlayerEntity character, PlayerEntity target) => character.TeamId.Value == target.TeamId.Value;

    public static bool IsBot(this PlayerEntity character) => character.TeamId.Value == Constants.TEAM_ID_BOT;

    public static bool IsNpc(this PlayerEntity character) => character.TeamId.Value == Constants.TEAM_ID_NPC;
}
