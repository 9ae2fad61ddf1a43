using Borvane.Client.Flow;
using Borvane.Engine;

namespace Borvane.Tests.Client;

public sealed class PictureQualityTests : IDisposable
{
    private readonly World world = new(new WorldOptions { Content = GameContent.All, HasGraphics = true });

    public PictureQualityTests()
    {
        world.View.Quality = 3;
        world.Run(() => world.Place(new SceneObject("quality")).Add(new PictureQuality()));
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(0.016, 100, 3)]
    [InlineData(0.05, 15, 2)]
    [InlineData(0.05, 100, 0)]
    [InlineData(0.1, 15, 1)]
    public void A_slow_computer_gets_plainer_pictures(double seconds, int frames, int quality)
    {
        Step(seconds, frames);

        Assert.Equal(quality, world.View.Quality);
        Assert.Equal(quality < 3, world.View.Screen.Items.Length > 0);
    }

    [Fact]
    public void A_moment_of_work_changes_nothing()
    {
        for (var i = 0; i < 20; i++)
        {
            Step(0.25, 6);
            Step(0.016, 1);
        }

        Assert.Equal(3, world.View.Quality);
    }

    [Fact]
    public void What_the_player_chooses_stays()
    {
        world.Input.Keyboard.Press(Key.F10);
        Step(0.016, 1);
        world.Input.Keyboard.Release(Key.F10);
        Step(0.016, 1);
        Assert.Equal(0, world.View.Quality);

        world.Input.Keyboard.Press(Key.F10);
        Step(0.1, 100);

        Assert.Equal(1, world.View.Quality);
    }

    private void Step(double seconds, int frames)
    {
        for (var i = 0; i < frames; i++)
            world.Step(seconds);
    }
}
