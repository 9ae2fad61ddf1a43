namespace Borvane.Engine;

/// <summary>How an object is built: the components it has and the objects below it. Each use builds a new one.</summary>
public sealed record Template(string Name, Action<SceneObject> Build)
{
    /// <summary>Labels by which templates that belong together are loaded.</summary>
    public IReadOnlyList<string> Labels { get; init; } = [];

    /// <summary>Builds a new object that is not placed in the world yet. Its components sleep until it is.</summary>
    public SceneObject Make()
    {
        var made = new SceneObject(Name) { Template = this };
        Build(made);
        return made;
    }

    public override string ToString() => Name;
}
