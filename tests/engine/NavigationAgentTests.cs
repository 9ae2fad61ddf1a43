using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class NavigationAgentTests : IDisposable
{
    private const float Frame = 1 / 30f;
    private readonly World world = new();

    public NavigationAgentTests()
    {
        // A house with one door, towards +z, and a fence in front of it.
        Wall(new(0, 0, -4), new(8, 2, 0.2f));
        Wall(new(-4, 0, 0), new(0.2f, 2, 8));
        Wall(new(4, 0, 0), new(0.2f, 2, 8));
        Wall(new(-2.4f, 0, 4), new(3.2f, 2, 0.2f));
        Wall(new(2.4f, 0, 4), new(3.2f, 2, 0.2f));
        Wall(new(0, 0, 7), new(9, 1, 0.2f));
        BuildMesh();
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_character_that_follows_its_agent_leaves_a_house_without_stopping()
    {
        var (agent, mover) = Runner(new(-3, 0, -3));
        Assert.True(agent.SetDestination(new(3, 0, 14)));
        Assert.False(agent.IsPathPending);
        var length = agent.RemainingDistance;
        Assert.InRange(length, 18, 24);

        var walked = 0f;
        for (var i = 0; agent.RemainingDistance > 0.2f; i++)
        {
            Assert.True(i < 300, $"stuck at {mover.Position}");
            // The agent is pushed aside on its way.
            if (i == 40)
                mover.Move(new(1.2f, 0, 0));

            walked += Step(agent, mover);
        }

        Assert.True(walked < length + 2, $"walked {walked} m instead of {length} m");
        Assert.True(Vector3.Distance(new(3, 0, 14), mover.Position) < 0.25f);
    }

    [Fact]
    public void A_character_that_leaps_into_a_niche_leaves_it_the_same_way()
    {
        // The gap is wide enough for the character, but too narrow for the navigation mesh. The nearest point of the mesh is
        // behind the walls.
        Wall(new(9, 0, 0), new(0.2f, 2, 2));
        Wall(new(10.06f, 0, 0), new(0.2f, 2, 2));
        Wall(new(9.53f, 0, 1.1f), new(1.3f, 2, 0.2f));
        BuildMesh();
        var (agent, mover) = Runner(new(9.53f, 0, -3));
        Assert.True(agent.SetDestination(new(12, 0, 4)));

        mover.Position = new(9.53f, 0, 0.4f);
        for (var i = 0; i < 100; i++)
            Step(agent, mover);

        Assert.Equal(0, Vector3.Distance(new(12, 0, 4), mover.Position), 0.25f);
    }

    [Fact]
    public void An_agent_that_is_disabled_or_off_the_mesh_accepts_no_destination()
    {
        var (agent, mover) = Runner(Vector3.Zero);
        agent.ClearPath();
        Assert.Equal((0f, Vector3.Zero), (agent.RemainingDistance, agent.DesiredVelocity));

        Assert.True(agent.SetDestination(new(0, 0, 7)));
        Assert.NotEqual(new(0, 0, 7), agent.Destination);

        world.Run(() => agent.IsEnabled = false);
        Assert.Equal((0f, Vector3.Zero), (agent.RemainingDistance, agent.DesiredVelocity));
        Assert.False(agent.SetDestination(new(0, 0, 5)));

        mover.Position = new(40, 0, 0);
        world.Run(() => agent.IsEnabled = true);
        Assert.False(agent.IsOnMesh);
        Assert.False(agent.SetDestination(new(0, 0, 5)));

        mover.Position = new(10, 0, 0);
        agent.NextPosition = mover.Position;
        world.Navigation = null;
        Assert.False(agent.SetDestination(new(0, 0, 5)));
    }

    private void BuildMesh() =>
        world.Navigation = NavigationMesh.Build(world.Shapes, Bounds.Around(Vector3.Zero, new(15)), 0.45f, 1.8f, 1 << 11);

    private static float Step(NavigationAgent agent, CapsuleMover mover)
    {
        var before = mover.Position;
        mover.Move(agent.DesiredVelocity * Frame);
        agent.NextPosition = mover.Position;
        return Vector3.Distance(before, mover.Position);
    }

    private (NavigationAgent Agent, CapsuleMover Mover) Runner(Vector3 position) => world.Run(() =>
    {
        var runner = world.Place(new SceneObject("runner") { Position = position, Layer = 9 });
        return (runner.Add(new NavigationAgent { Speed = 5 }), runner.Add(new CapsuleMover { Radius = 0.4f, Height = 1.8f, Center = new(0, 0.9f, 0) }));
    });

    private void Wall(Vector3 position, Vector3 size) =>
        world.Run(() => world.Place(new SceneObject("wall") { Position = position, Layer = 11 }).Add(new BoxShape { Size = size }));
}
