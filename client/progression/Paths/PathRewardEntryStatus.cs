using Borvane.Game.Core;

namespace Borvane.Client.Progression;

/// <summary>What a reward on a path is to the player.</summary>
public enum PathRewardEntryStatus
{
    /// <summary>Its whole track is not open to him.</summary>
    Locked = 0,

    /// <summary>He has not come so far.</summary>
    Unlocked = 1,
    Claimable = 2,
    Claimed = 3,
}

/// <summary>One row of rewards along a path, and what the player has of it.</summary>
/// <param name="ClaimedIndexes">In any order.</param>
public readonly record struct PathRewardTrack(PathRewards PathRewards, bool IsUnlocked, IReadOnlyList<uint> ClaimedIndexes);
