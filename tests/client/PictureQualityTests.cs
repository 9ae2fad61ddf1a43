using Borvane.Client.Flow;
using Borvane.Engine;

namespace Borvane.Tests.Client;

public sealed class PictureQualityTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private World world;
    private bool hasNotice;

    public PictureQualityTests()
    {
        world = Start();
        Assert.Equal(1, world.View.Quality);

        world.Dispose();
        Store("""{"QualitySettingsKey":"3","quality_chosen":"False"}""");
        world = Start();
    }

    public void Dispose()
    {
        world.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData(0.016, 100, 3)]
    [InlineData(0.05, 15, 2)]
    [InlineData(0.05, 100, 0)]
    [InlineData(0.1, 15, 1)]
    public void A_slow_computer_gets_a_lower_quality(double seconds, int frames, int quality)
    {
        Step(seconds, frames);

        Assert.Equal(quality, world.View.Quality);
        Assert.Equal(quality < 3, hasNotice);
    }

    [Fact]
    public void A_short_stall_does_not_change_the_quality()
    {
        for (var i = 0; i < 20; i++)
        {
            Step(0.25, 6);
            Step(0.016, 1);
        }

        Assert.Equal(3, world.View.Quality);
    }

    [Fact]
    public void A_quality_chosen_by_the_player_is_kept_at_the_next_start()
    {
        world.Input.Keyboard.Press(Key.F10);
        Step(0.016, 1);
        world.Input.Keyboard.Release(Key.F10);
        Step(0.016, 1);
        Assert.Equal(0, world.View.Quality);

        world.Input.Keyboard.Press(Key.F10);
        Step(0.1, 100);

        Assert.Equal(1, world.View.Quality);

        world.Dispose();
        world = Start();
        Step(0.1, 100);

        Assert.Equal(1, world.View.Quality);
    }

    [Fact]
    public void A_quality_saved_by_an_older_version_counts_as_chosen()
    {
        world.Dispose();
        Store("""{"QualitySettingsKey":"2"}""");
        world = Start();
        Step(0.1, 100);

        Assert.Equal(2, world.View.Quality);
    }

    [Fact]
    public void Without_a_choice_the_quality_can_be_lowered_at_every_start()
    {
        world.Dispose();
        File.Delete(Path.Combine(folder, "settings.json"));
        world = Start();
        Step(0.016, 1);
        world.Dispose();
        world = Start();
        Step(0.1, 100);

        Assert.Equal(0, world.View.Quality);
    }

    private World Start()
    {
        var started = new World(new WorldOptions { Content = GameContent.All, HasGraphics = true, DataFolder = folder });

        // The window is open before the game starts, so it draws first.
        started.Drawing.Add(_ => hasNotice = started.View.Screen.Items.Length > 0);
        started.Run(() => started.Place(new SceneObject("quality")).Add(new PictureQuality()));
        return started;
    }

    private void Store(string settings) => File.WriteAllText(Path.Combine(folder, "settings.json"), settings);

    private void Step(double seconds, int frames)
    {
        for (var i = 0; i < frames; i++)
            world.Step(seconds);
    }
}
