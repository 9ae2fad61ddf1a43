using Borvane.Engine;

namespace Borvane.Tests.Gallery;

/// <summary>A single screen with sample data, in one of its states.</summary>
/// <param name="Build">Adds the screen to a root that fills the window.</param>
public sealed record GalleryScreen(string Name, Action<ScreenRoot> Build)
{
    /// <summary>
    /// Whether it only shows parts side by side, for comparison in a window of 1280 by 720. Players never see it.
    /// </summary>
    public bool IsBoard { get; init; }

    /// <summary>Opens the screen in a world. Destroying the returned object closes it.</summary>
    public SceneObject Open(World world) => world.Run(() =>
    {
        var root = world.Place(new SceneObject(Name)).Add(new ScreenRoot());
        Build(root);
        return root.Object;
    });

    public override string ToString() => Name;
}
