using Borvane.Game.Core;

namespace Borvane.Client.Progression;

/// <summary>The path that an entry belongs to.</summary>
public interface IPathRewardProgressionViewModel
{
    IReadOnlyReactiveProperty<uint> CurrentLevel { get; }

    IReadOnlyReactiveProperty<CurrencyRequirementData?> CurrencyRequirementData { get; }

    /// <summary>By track and entry.</summary>
    RunningClaims<(int Track, uint Entry)> Claims { get; }

    /// <summary>From now on, each new list scrolls to the player's level.</summary>
    void EnableAutoSelect();

    /// <summary>From now on, new lists don't scroll.</summary>
    void DisableAutoSelect();
}
