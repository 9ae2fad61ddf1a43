using System.Diagnostics.CodeAnalysis;
using Borvane.Game.Abilities;
using Borvane.Game.Core;
using Borvane.Game.Items;

namespace Borvane.Game.Bots;

/// <summary>Finds enemies and pick-ups near a bot.</summary>
public sealed partial class BotBehaviour
{
    private static readonly Predicate<Collectible> IsWeapon = thing => thing.CollectibleData!.IsWeaponCollectible;

    private readonly Predicate<BotBehaviour> isTarget;
    private readonly Predicate<Collectible> isHealth;
    private readonly Predicate<Collectible> isArmour;

    public override bool TryGetNearestEnemy([NotNullWhen(true)] out BotBehaviour? enemy) =>
        TryGetNearestTemplate(ServiceLocator.Resolve<InstancesManager<BotBehaviour>>().Instances, out enemy, isTarget);

    /// <summary>
    /// Finds the nearest instance that the predicate accepts, ignoring height. Of equally near ones, the first wins.
    /// </summary>
    public bool TryGetNearestTemplate<T>(ReactiveCollection<T> instances, [NotNullWhen(true)] out T? result, Predicate<T> predicate)
        where T : Component
    {
        result = IsActionDisabled ? null : instances.FindNearest(Position, ItemFilteringMaxDistance, predicate);
        return result is { IsDestroyed: false };
    }

    public bool TryGetNearestHealthCollectible([NotNullWhen(true)] out Collectible? thing) => TryGetNearestCollectible(out thing, isHealth);

    public bool TryGetNearestArmourCollectible([NotNullWhen(true)] out Collectible? thing) => TryGetNearestCollectible(out thing, isArmour);

    public bool TryGetNearestWeaponCollectible([NotNullWhen(true)] out Collectible? thing) => TryGetNearestCollectible(out thing, IsWeapon);

    internal bool TryGetNearestCollectible([NotNullWhen(true)] out Collectible? thing, Predicate<Collectible> predicate) =>
        TryGetNearestTemplate(ServiceLocator.Resolve<InstancesManager<Collectible>>().Instances, out thing, predicate);

    private static bool IsOfUseTo(AttributeScriptableObject attribute, Collectible thing) =>
        thing.CollectibleData is { IsWeaponCollectible: false } data && data.ContainsAttribute(attribute);
}
