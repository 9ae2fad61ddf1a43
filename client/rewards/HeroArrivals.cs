using Borvane.Game.Core;

namespace Borvane.Client.Rewards;

/// <summary>
/// Finds out whether a hero that is shown as a reward is new to the player. The inventory may or may not hold that hero already when the
/// reward is shown.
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
