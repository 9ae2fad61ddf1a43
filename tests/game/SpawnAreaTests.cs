using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Items;
using Borvane.Game.Match.Maps;

namespace Borvane.Tests.Game;

public sealed class SpawnAreaTests
{
    [Fact]
    public void Spawn_points_and_pick_ups_are_in_walkable_places()
    {
        using var world = new World(new WorldOptions { Content = GameContent.All, Scenes = [MapScene.Village] });
        var name = MapScene.Village.Name;
        world.Run(() => world.Scenes.Load(name));
        world.Step(0.1);
        var field = Bounds.Around(Vector3.Zero, new(world.Assets.Get<MapData>(name).Field / 2));
        var mesh = NavigationMesh.Build(world.Shapes, field, radius: 0.45f, height: 1.8f, 1 << Layer.Environment);

        var players = world.Assets.Get<PlayerSpawnAreaCollection>(name).DropAreas.Select(area => area.Position);
        var pickUps = world.Assets.Get<CollectibleSpawnAreaCollection>(name).DropAreas.Select(area => area.Position);

        Assert.All(players.Concat(pickUps), place => Assert.True(mesh.NearestPoint(place, distance: 1, out _), $"{place} is inside an obstacle"));
    }
}
