using Borvane.Game.Core;

namespace Borvane.Client.Progression;

/// <summary>Whether the player can claim a reward on a path.</summary>
public enum PathRewardEntryStatus
{
    /// <summary>The player has not unlocked its track.</summary>
    Locked = 0,

    /// <summary>The player has not reached its level.</summary>
    Unlocked = 1,
    Claimable = 2,
    Claimed = 3,
}

/// <summary>One row of rewards along a path, and which of them the player has claimed.</summary>
/// <param name="ClaimedIndexes">In any order.</param>
public readonly record struct PathRewardTrack(PathRewards PathRewards, bool IsUnlocked, IReadOnlyList<uint> ClaimedIndexes);
