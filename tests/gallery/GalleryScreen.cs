using Borvane.Engine;

namespace Borvane.Tests.Gallery;

/// <summary>A screen by itself, with made-up data, in one of its states.</summary>
/// <param name="Build">Puts it below a root that fills the window.</param>
public sealed record GalleryScreen(string Name, Action<ScreenRoot> Build)
{
    /// <summary>Opens it in a world. Destroying the object closes it.</summary>
    public SceneObject Open(World world) => world.Run(() =>
    {
        var made = new SceneObject(Name);
        Build(made.Add(new ScreenRoot()));
        return world.Place(made);
    });

    public override string ToString() => Name;
}
