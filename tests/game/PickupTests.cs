using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Items;
using WQZ;

namespace Borvane.Tests.Game;

/// <summary>What lies about on a map, and who gets it.</summary>
public sealed class PickupTests
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);
    private static readonly Vector3 Aside = new(8, 0, -26);

    [Fact]
    public void A_player_walks_to_a_weapon_and_has_it_in_hand_loaded()
    {
        using var match = new GameMatch(clients: 2);
        var own = match.Play(0);
        match.Place(own, Aside);
        match.Run(3);
        var thing = Drop(match, "data_collectible_shotgun_semiauto_rare", Here);
        match.Run(1);
        var seen = On(match.Clients[1], thing);
        Assert.Equal(Here, seen.Position);

        match.Place(own, Here);
        match.Run(1);
        Assert.Equal((true, "data_collectible_shotgun_semiauto_rare"), Reached(match));
        match.Run(1.5);

        Assert.Equal("shotgun_semiauto_powerful", own.CurrentWeaponId);
        Assert.Equal((2, own.MaxAmmo.Value), (own.CharacterInventory.CurrentSelectedSlotIndex.Value, own.CurrentAmmo.Value));
        Assert.Null(Reached(match));
        Assert.False(thing.IsSpawned || seen.IsSpawned);
        Assert.Empty(match.Troubles);
    }

    private static (bool, string)? Reached(GameMatch match) => match.Clients[0].Run(() =>
        ServiceLocator.Resolve<PlayerManager>().OnCollectingCollectible.Value is { } reached ? (reached.CanBeCollected, reached.CollectibleData.AssetName) : ((bool, string)?)null);

    private static Collectible Drop(GameMatch match, string kind, Vector3 place) => match.Server.Run(() =>
    {
        ServiceLocator.Resolve<CollectibleSpawner>().DoSpawnCollectible(match.Server.Assets.Get<CollectibleData>(kind), place, place, false, "");
        return ServiceLocator.Resolve<InstancesManager<Collectible>>().Instances[^1];
    });

    private static Collectible On(World client, Collectible thing) =>
        client.Run(() => Borvane.Network.NetworkManager.Instance!.Objects.TryFind((short)thing.ObjectId, out var found) ? found.Get<Collectible>()! : throw new InvalidOperationException());
}
