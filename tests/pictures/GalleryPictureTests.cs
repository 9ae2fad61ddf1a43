using Borvane.Tests.Gallery;

namespace Borvane.Tests.Pictures;

[Collection("Window")]
public sealed class GalleryPictureTests(TestWindow screen)
{
    public static readonly TheoryData<string> Names = [.. GalleryScreens.All.Select(shown => shown.Name)];

    [Theory]
    [MemberData(nameof(Names))]
    public void Every_screen_of_the_gallery_can_be_drawn(string name) => screen.Run((window, world) =>
    {
        var quality = world.View.Quality;
        var open = GalleryScreens.All.Single(shown => shown.Name == name).Open(world);

        // The window renders the pictures of items one after the other.
        world.View.Quality = 0;
        for (var frame = 0; frame < 28; frame++)
            window.Step(0.03);

        world.View.Quality = quality;
        TestWindow.Shoot(window, $"gallery-{name}");
        world.Run(open.Destroy);
        world.Step(0);
    });
}
