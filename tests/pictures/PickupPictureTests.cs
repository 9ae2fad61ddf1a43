using Borvane.Game.Items;
using WQZ;

namespace Borvane.Tests.Pictures;

[Collection("Window")]
public sealed class PickupPictureTests(TestWindow screen)
{
    private static readonly Vector3 Here = new(0, 0, -26);

    [Fact]
    public void Pick_ups_and_their_progress_are_visible() => screen.Run((_, _) =>
    {
        using var match = new GameMatch(isSeen: true);
        var own = match.Play(0);
        match.Place(own, Here);
        match.Run(2.5);
        match.Server.Run(() =>
        {
            var spawner = ServiceLocator.Resolve<CollectibleSpawner>();
            foreach (var (kind, x, z) in new (string, float, float)[]
            {
                ("shotgun_semiauto_common", -3, 0), ("shotgun_semiauto_rare", 0, 2), ("shotgun_semiauto_epic", 3, 0),
                ("small_health", -1.5f, -2.5f), ("large_armour", 1.5f, -2.5f),
            })
            {
                var place = Here + new Vector3(x, 0, z);
                spawner.DoSpawnCollectible(match.Server.Assets.Get<CollectibleData>($"data_collectible_{kind}"), place, place, false, "");
            }
        });
        var here = Here + new Vector3(3, 0, 0);
        match.Place(own, here);
        match.Run(1.2);
        var client = match.Clients[0];
        screen.Lend(client, window =>
        {
            var colorAt = TestWindow.Shoot(window, "pickups");
            var ring = client.View.MainCamera!.WorldToScreen(here + new Vector3(0.7f, 0.06f, 0));
            var color = colorAt(new(ring.X, ring.Y));
            Assert.True(color.G > color.R + 40 && color.G > color.B + 40, $"The filled quarter of the ring must be green, but is {color}.");
        });
    });
}
