using Borvane.Engine;

namespace Borvane.Tests.Gallery;

/// <summary>A screen by itself, with made-up data, in one of its states.</summary>
/// <param name="Build">Puts it below a root that fills the window.</param>
public sealed record GalleryScreen(string Name, Action<ScreenRoot> Build)
{
    /// <summary>Parts side by side, to be compared in a window of 1280 by 720: no player ever sees it.</summary>
    public bool IsBoard { get; init; }

    /// <summary>Opens it in a world. Destroying the object closes it.</summary>
    public SceneObject Open(World world) => world.Run(() =>
    {
        var root = world.Place(new SceneObject(Name)).Add(new ScreenRoot());
        Build(root);
        return root.Object;
    });

    public override string ToString() => Name;
}
