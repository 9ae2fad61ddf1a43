using Borvane.Game.Core;

namespace Borvane.Client.Progression;

/// <summary>The path on which an entry lies.</summary>
public interface IPathRewardProgressionViewModel
{
    IReadOnlyReactiveProperty<uint> CurrentLevel { get; }

    IReadOnlyReactiveProperty<CurrencyRequirementData?> CurrencyRequirementData { get; }

    /// <summary>By track and entry.</summary>
    RunningClaims<(int Track, uint Entry)> Claims { get; }

    /// <summary>From now on each new list brings the player to his level.</summary>
    void EnableAutoSelect();

    /// <summary>From now on he stays where he is.</summary>
    void DisableAutoSelect();
}
