using Borvane.Client.Match.Aircraft;
using Borvane.Engine;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using WQZ;

namespace Borvane.Tests.Pictures;

[Collection("Window")]
public sealed class AircraftPictureTests(TestWindow screen)
{
    private static readonly Vector3 Here = new(0, 0, -26);

    [Fact]
    public void The_target_of_an_aircraft_sees_it_above_and_its_light_on_the_ground() => screen.Run((_, _) =>
    {
        using var match = new GameMatch(clients: 2, isSeen: true);
        var caller = match.Play(0, "id_item_hero_outlaw");
        var enemy = match.Play(1, "id_item_hero_bao");
        match.Place(caller, Here);
        match.Place(enemy, Here + new Vector3(6, 0, 1));
        match.Run(15);
        match.Server.Run(() => match.OnServer(caller).SetAttributeValue(caller.Settings.KillCount, 3));
        match.Run(0.3);
        match.Tap(0, Key.F);
        var client = match.Clients[1];
        match.RunUntil(() => client.Run(() =>
            ServiceLocator.Resolve<InstancesManager<AircraftEntity>>().Instances.Any(other => other.Get<AircraftLight>()!.IsOn)));
        match.Run(0.9);
        screen.Lend(client, window =>
        {
            var colorAt = TestWindow.Shoot(window, "aircraft-aims");
            var camera = client.View.MainCamera!;
            var aircraft = client.Run(() => ServiceLocator.Resolve<InstancesManager<AircraftEntity>>().Instances.Single());
            var light = aircraft.Object.GetInChildren<AircraftLightView>()!;
            AssertRed(aircraft.Position - aircraft.Object.Forward * 0.1f);
            AssertRed(light.Position - new Vector3(0, 0, 1.5f));

            // Checks the red paint of the aircraft, and the thin edge of its light.
            void AssertRed(Vector3 place)
            {
                var seen = camera.WorldToScreen(place);
                Assert.Contains(Enumerable.Range(-30, 61), step => colorAt(new(seen.X, seen.Y + step)) is var color && color.R > 180 && color.G < 120);
            }
        });
        match.Run(1);
        screen.Lend(match.Clients[0], window => TestWindow.Shoot(window, "aircraft-fires"));
    });
}
