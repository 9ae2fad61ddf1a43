using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Game.Items;
using WQZ;

namespace Borvane.Tests.Pictures;

[Collection("Window")]
public sealed class PickupPictureTests(TestWindow screen)
{
    private static readonly Vector3 Here = new(0, 0, -26);

    [Fact]
    public void One_sees_what_lies_about_and_what_it_is_worth() => screen.Run((_, _) =>
    {
        using var match = new GameMatch(isSeen: true);
        var own = match.Play(0);
        match.Place(own, Here);
        match.Run(2.5);
        match.Server.Run(() =>
        {
            var spawner = ServiceLocator.Resolve<CollectibleSpawner>();
            var kinds = spawner.Repository.Where(kind => !spawner.IsEmpty(kind)).ToArray();
            for (var i = 0; i < kinds.Length; i++)
            {
                var place = Here + new Vector3((i % 9 - 4) * 2.4f, 0, (i / 9 - 1.5f) * 2.4f);
                spawner.DoSpawnCollectible(kinds[i], place, place, false, "");
            }
        });
        match.Place(own, Here + new Vector3(2.4f, 0, -1.2f));
        match.Run(0.9);
        var client = match.Clients[0];
        screen.Lend(client, window => TestWindow.Shoot(window, "pickups"));
    });
}
