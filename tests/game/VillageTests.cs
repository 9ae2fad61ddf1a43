using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Game.Match.Maps;

namespace Borvane.Tests.Game;

public sealed class VillageTests : IDisposable
{
    private const float Tick = 1 / 30f;
    private readonly World world = new(new WorldOptions { Content = GameContent.All, Scenes = [MapScene.Village], Seed = 1 });

    public VillageTests()
    {
        world.Scenes.Load(MapScene.Village.Name);
        world.Step(Tick);
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void Every_house_can_be_entered()
    {
        var path = new List<Vector3>();
        foreach (var house in world.Assets.Get<MapData>(MapScene.Village.Name).Pieces.OfType<House>())
        {
            var inside = new Vector3(house.At.X, 0, house.At.Y);
            Assert.True(world.Navigation!.NearestPoint(inside, 1.5f, out var floor), $"the house at {house.At} is closed");
            Assert.True(world.Navigation.FindPath(Vector3.Zero, floor, path), $"no path to the house at {house.At}");
        }
    }

    [Fact]
    public void Characters_reach_the_end_of_every_path_through_the_village()
    {
        for (var i = 0; i < 60; i++)
        {
            var runner = world.Run(() => world.Place(new SceneObject("runner") { Position = Somewhere(), Layer = Layer.Character }));
            var mover = world.Run(() => runner.Add(new CapsuleMover { Radius = 0.4f, Height = 1.8f, Center = new(0, 0.9f, 0) }));
            var agent = world.Run(() => runner.Add(new NavigationAgent { Speed = 5 }));
            var goal = Somewhere();
            Assert.True(agent.SetDestination(goal), $"no path from {runner.Position} to {goal}");

            var ticks = (int)(agent.RemainingDistance / 5 / Tick * 1.1f) + 30;
            for (var tick = 0; tick < ticks && agent.RemainingDistance > 0.2f; tick++)
            {
                mover.Move(agent.DesiredVelocity * Tick);
                agent.NextPosition = mover.Position;
            }

            Assert.True(agent.RemainingDistance <= 0.2f, $"stuck at {mover.Position} on the way to {goal}");
            world.Run(runner.Destroy);
            world.Step(Tick);
        }
    }

    /// <summary>Blasts use rays along the ground to check which characters they reach.</summary>
    [Fact]
    public void Obstacles_at_knee_height_also_block_the_ground()
    {
        for (var i = 0; i < 5000; i++)
        {
            var foot = Somewhere();
            var way = Vector3.Transform(Vector3.UnitX, Quaternion.CreateFromAxisAngle(Vector3.UnitY, world.Random.Range(0, MathF.Tau)));
            if (world.Shapes.Raycast(foot with { Y = 0.3f }, way, 3, Layer.Mask.Environment, out var hit))
                Assert.True(world.Shapes.Raycast(foot, way, 3, Layer.Mask.Environment, out _), $"{hit.Shape.Object} at {hit.Point} has a gap below it");
        }
    }

    private Vector3 Somewhere()
    {
        var point = new Vector3(world.Random.Range(-60f, 60f), 0, world.Random.Range(-60f, 60f));
        Assert.True(world.Navigation!.NearestPoint(point, float.PositiveInfinity, out var nearest));
        return nearest;
    }
}
