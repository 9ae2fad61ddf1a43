using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class ViewTests
{
    [Fact]
    public void A_point_on_the_ground_survives_the_projection_to_the_screen_and_back()
    {
        using var world = new World();
        world.View.ScreenSize = new(1600, 900);
        var camera = world.Place(new SceneObject("Camera") { LocalPosition = new(3, 20, -12) }).Add(new Camera());
        camera.LookAt(new(4, 0, 2));
        var target = new Vector3(9, 0, 5);

        var seen = camera.WorldToScreen(target);
        var ray = camera.ScreenRay(new(seen.X, seen.Y));

        Assert.True(ray.Meets(new Plane(Vector3.UnitY, 0), out var distance));
        Assert.True(Vector3.Distance(target, ray.At(distance)) < 0.01f);
        Assert.True(seen.X > 800 && seen.Y > 450, "A point ahead and to the right must be in the upper right of the screen.");
        Assert.True(camera.WorldToViewport(new(3, 20, -30)).Z < 0);
    }

    [Fact]
    public void The_renderer_and_the_camera_use_the_same_projection()
    {
        using var world = new World();
        var camera = world.Place(new SceneObject("Camera") { LocalPosition = new(-2, 9, 4) }).Add(new Camera());
        camera.LookAt(new(6, 1, 9));
        var point = new Vector3(5, 2, 8);

        var drawn = Vector4.Transform(new Vector4(point, 1), camera.ViewProjection);
        var seen = camera.WorldToViewport(point);

        Assert.Equal(seen.X, drawn.X / drawn.W / 2 + 0.5f, 4);
        Assert.Equal(seen.Y, drawn.Y / drawn.W / 2 + 0.5f, 4);
    }

    [Fact]
    public void Views_are_added_and_removed_with_their_objects()
    {
        using var world = new World();
        var thing = world.Place(new SceneObject("Crate"));
        thing.Add(new ModelView { Model = new Model("Nothing") });
        Assert.Single(world.View.Models);

        thing.IsActive = false;
        Assert.Empty(world.View.Models);

        thing.IsActive = true;
        thing.Destroy();
        world.Step(0.1);
        Assert.Empty(world.View.Models);
    }

    [Fact]
    public void The_camera_uses_the_virtual_camera_with_the_highest_priority_and_blends_to_the_next()
    {
        using var world = new World();
        var eye = new SceneObject("Camera");
        eye.Add(new Camera());
        var brain = eye.Add(new CameraBrain { BlendDuration = 1 });
        world.Place(eye);
        VirtualCamera AddCamera(float x, int priority) =>
            world.Place(new SceneObject("Shot") { LocalPosition = new(x, 0, 0) }).Add(new VirtualCamera { Priority = priority, Pitch = 90, Distance = 10 });

        // A camera shake from before the first shot has ended by then.
        world.View.Jolt.Push(Vector3.UnitX);
        world.Step(1);

        var (first, _) = (AddCamera(0, 1), AddCamera(5, 0));
        world.Step(0.1);
        Assert.Equal((first, false), (brain.Live, brain.IsBlending));
        Assert.True(Vector3.Distance(new(0, 10, 0), eye.Position) < 0.001f);

        var second = AddCamera(8, 1);
        world.Step(0.5);
        Assert.Equal((second, true), (brain.Live, brain.IsBlending));
        Assert.Equal(4, eye.Position.X, 3);

        world.Step(0.6);
        second.Object.Position = new(20, 0, 0);
        world.Step(0.01);
        Assert.Equal((20f, false), (MathF.Round(eye.Position.X, 3), brain.IsBlending));

        var cut = world.Place(new SceneObject("Cut")).Add(new VirtualCamera { Priority = 2, IsCut = true });
        world.Step(0.01);
        Assert.Equal((cut, false), (brain.Live, brain.IsBlending));
    }

    [Fact]
    public void Mirrored_shapes_face_outwards_and_keep_their_size()
    {
        var builder = new MeshBuilder { Transform = Matrix4x4.CreateScale(-1, 1, 1) };
        builder.Box(Vector3.Zero, new(2, 1, 1), 0.1f);
        builder.Cushion(new(0, 3, 0), new(2, 1, 1), 0.3f);
        var mesh = builder.Build();

        Assert.Equal(1, mesh.Vertices.Max(vertex => vertex.Position.X), 3);
        Assert.Equal(3.5f, mesh.Vertices.Max(vertex => vertex.Position.Y), 3);
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            var (a, b, c) = (mesh.Vertices[mesh.Indices[i]], mesh.Vertices[mesh.Indices[i + 1]], mesh.Vertices[mesh.Indices[i + 2]]);
            var facing = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
            var outwards = a.Position - new Vector3(0, a.Position.Y > 1.5f ? 3 : 0, 0);
            Assert.True(Vector3.Dot(facing, outwards) > 0, $"Triangle {i / 3} faces inwards.");
        }
    }
}
