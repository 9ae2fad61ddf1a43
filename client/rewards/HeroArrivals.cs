using Borvane.Game.Core;

namespace Borvane.Client.Rewards;

/// <summary>
/// Finds out whether a hero that is shown as a reward is new to the player. The inventory may or may not hold that hero already when the
/// reward is shown.
/// </summary>
public sealed class HeroArrivals
{
    private const double SecondsUntilKnown = 1;

    /// <summary>When the player got each hero, by the id of the hero's item.</summary>
    private readonly Dictionary<string, double> since = [];

    private static double Now => World.Current.Clock.Time;

    public bool IsNew(CharacterItemData hero) => !since.TryGetValue(hero.Id, out var time) || Now - time < SecondsUntilKnown;

    /// <summary>Remembers all heroes that the player has now.</summary>
    public void Update(IReadOnlyList<InventoryItem> inventory)
    {
        // The heroes in the first inventory are not new.
        var time = since.Count == 0 ? double.NegativeInfinity : Now;
        foreach (var item in inventory)
        {
            if (item.ItemData is CharacterItemData hero)
                since.TryAdd(hero.Id, time);
        }
    }
}
