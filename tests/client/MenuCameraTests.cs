using Borvane.Client.Ui;
using Borvane.Engine;
using WQZ;

namespace Borvane.Tests.Client;

public sealed class MenuCameraTests : IDisposable
{
    private const double Frame = 1 / 16.0;
    private readonly World world = new();
    private readonly MenuCameraModel model = new();
    private readonly CameraBrain brain;
    private readonly Navigator navigator = new();

    public MenuCameraTests()
    {
        world.Run(() => ServiceLocator.Register(model));
        var eye = new SceneObject("Eye");
        eye.Add(new Camera());
        brain = eye.Add(new CameraBrain { BlendDuration = 1 });
        eye.Add(new MenuCameraNotifier());
        world.Run(() => world.Place(eye));
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_screen_opens_when_its_camera_has_almost_arrived()
    {
        var (home, shop) = (Screen("Home", 0), Screen("Shop", 10));
        Go(home);
        Step(3);
        Assert.True(home.View.IsInteractable);

        Go(shop);
        do
        {
            Step();
            Assert.Equal(model.BlendProgress.Value >= 80, shop.View.IsActivated);
        }
        while (!shop.View.IsActivated);

        Assert.True(brain.IsBlending);
        Assert.Equal((shop.VirtualCamera, 11, 10), (brain.Live, shop.VirtualCamera!.Priority, home.VirtualCamera!.Priority));
    }

    [Fact]
    public void The_progress_of_a_camera_blend_rises_from_0_to_100_percent_once()
    {
        var values = new List<int>();
        Go(Screen("Home", 0));
        Step(3);
        model.BlendProgress.Subscribe(values.Add);
        Go(Screen("Shop", 10));
        Step(30);

        Assert.Equal((-1, 100, -1), (values[0], values[^2], values[^1]));
        Assert.Equal(values[1..^1].Order(), values[1..^1]);
        Assert.True(values.Count > 12, string.Join(' ', values));
    }

    [Fact]
    public void A_screen_with_a_distant_camera_opens_without_delay_as_the_camera_cuts_to_it()
    {
        var (home, far) = (Screen("Home", 0), Screen("Far", 1000));
        Go(home);
        Go(far);
        Step(8);

        Assert.True(far.View.IsInteractable);
        Assert.False(home.View.IsActivated);
    }

    private VirtualCameraRoute Screen(string name, float x)
    {
        var place = new SceneObject(name);
        var camera = new SceneObject("Camera") { LocalPosition = new(x, 0, 0) }.Add(new VirtualCamera { Priority = 10 });
        var route = place.Add(new VirtualCameraRoute { View = place.AddChild("View").Add(new EmptyReactiveView()), VirtualCamera = camera });
        world.Run(() =>
        {
            world.Place(camera.Object);
            world.Place(place);
        });
        return route;
    }

    private void Go(Route route) => world.Run(() => navigator.NavigateTo(route));

    private void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
            world.Step(Frame);
    }
}
