namespace Borvane.Engine;

/// <summary>How a scene is built. Its objects sleep until all of them exist.</summary>
public sealed record SceneTemplate(string Name, Action<Scene> Build)
{
    public override string ToString() => Name;
}

/// <summary>Objects that are loaded and unloaded together.</summary>
public sealed class Scene
{
    private readonly List<SceneObject> objects = [];

    internal Scene(World world, string name)
    {
        World = world;
        Name = name;
    }

    public World World { get; }

    public string Name { get; }

    public bool IsLoaded { get; internal set; }

    /// <summary>Whether it will be unloaded at the start of the next frame.</summary>
    internal bool IsLeaving { get; set; }

    /// <summary>The objects without a parent.</summary>
    public IReadOnlyList<SceneObject> Objects => objects;

    /// <summary>Puts an object into this scene. While the scene is being built, its objects sleep until it is complete.</summary>
    public SceneObject Place(SceneObject placed)
    {
        if (IsLoaded)
            placed.Place(World, this);
        else
            placed.PlaceAsleep(World, this);

        return placed;
    }

    /// <summary>A new, empty object in this scene.</summary>
    public SceneObject Place(string name) => Place(new SceneObject(name));

    public override string ToString() => Name;

    internal void Add(SceneObject added) => objects.Add(added);

    internal void Remove(SceneObject removed) => objects.Remove(removed);

    internal void Wake()
    {
        IsLoaded = true;
        var touched = World.Objects.BorrowList();
        foreach (var placed in objects)
            placed.UpdateActivity(touched);

        World.Objects.Switch(touched);
    }

    /// <summary>Ends its objects. Those that outlive it move to the refuge, if there is one.</summary>
    internal void End(Scene? refuge = null)
    {
        if (refuge is not null)
        {
            foreach (var placed in objects.ToArray())
                MoveSurvivors(placed, refuge);
        }

        // Set first, so that objects which are created while others end never wake. They are ended too.
        IsLoaded = false;
        while (objects.Count > 0)
        {
            foreach (var placed in objects.ToArray())
                placed.End();
        }
    }

    private static void MoveSurvivors(SceneObject placed, Scene refuge)
    {
        if (placed.OutlivesScene)
        {
            placed.MoveToScene(refuge);
            return;
        }

        foreach (var child in placed.Children.ToArray())
            MoveSurvivors(child, refuge);
    }
}
