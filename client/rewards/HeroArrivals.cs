using Borvane.Game.Core;

namespace Borvane.Client.Rewards;

/// <summary>
/// Tells a hero whom the player has just got from another one of whom he had. When the reward is shown he may already be in the bag,
/// or not yet.
/// </summary>
public sealed class HeroArrivals
{
    private const double SecondsUntilKnown = 1;

    /// <summary>When each came, by his item.</summary>
    private readonly Dictionary<string, double> since = [];

    private static double Now => World.Current.Clock.Time;

    public bool IsNew(CharacterItemData hero) => !since.TryGetValue(hero.Id, out var time) || Now - time < SecondsUntilKnown;

    /// <summary>Takes note of all whom the player has by now.</summary>
    public void Update(IReadOnlyList<InventoryItem> inventory)
    {
        // Whom the player has at the first look, he has had for long.
        var time = since.Count == 0 ? double.NegativeInfinity : Now;
        foreach (var item in inventory)
        {
            if (item.ItemData is CharacterItemData hero)
                since.TryAdd(hero.Id, time);
        }
    }
}
