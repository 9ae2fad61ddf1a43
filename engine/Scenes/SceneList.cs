namespace Borvane.Engine;

public sealed class SceneList
{
    private readonly World world;
    private readonly List<Scene> loaded = [];
    private readonly List<SceneLoad> waiting = [];
    private readonly Scene lasting;
    private Scene active;
    private Scene? waking;

    internal SceneList(World world)
    {
        this.world = world;
        lasting = new Scene(world, "") { IsLoaded = true };
        active = lasting;
    }

    /// <summary>Raised with the active scene's name when another one becomes active.</summary>
    public event Action<string>? ActiveChanged;

    public IReadOnlyList<Scene> Loaded => loaded;

    public Scene Active
    {
        get => active;
        set
        {
            if (active == value)
                return;

            active = value;
            world.Log.Tell(ActiveChanged, changed => changed(value.Name));
        }
    }

    /// <summary>The scene that gets new objects: the one that is just waking, otherwise the active one.</summary>
    internal Scene Receiving => waking ?? active;

    public Scene? Find(string name) => loaded.Find(scene => scene.Name == name && !scene.IsLeaving);

    public bool IsLoaded(string name) => Find(name) is not null;

    /// <summary>Starts to load a scene by its name, or by a path that ends in it.</summary>
    public SceneLoad Load(string nameOrPath, SceneLoadMode mode = SceneLoadMode.Single, bool activate = true, int priority = 100)
    {
        var load = new SceneLoad(NameIn(nameOrPath), mode, priority) { AllowsActivation = activate };
        waiting.Add(load);
        world.Post(BeginNext);
        return load;
    }

    /// <summary>Starts to unload a scene. From this call on it does not count as loaded, so it can be loaded again at once.</summary>
    public AsyncOperation Unload(string nameOrPath)
    {
        var unload = new AsyncOperation();
        var name = NameIn(nameOrPath);
        var leaving = Find(name);
        leaving?.IsLeaving = true;
        world.Post(() =>
        {
            if ((leaving ?? Find(name)) is not { } scene)
            {
                unload.Fail(new InvalidOperationException($"Scene '{name}' is not loaded."));
                return;
            }

            End(scene);
            unload.Succeed();
        });
        return unload;
    }

    /// <summary>The first active component of a type in the loaded scenes.</summary>
    public T? FindComponent<T>()
        where T : class
    {
        foreach (var scene in loaded.Prepend(lasting))
        {
            foreach (var placed in scene.Objects)
            {
                if (FindActive<T>(placed) is { } found)
                    return found;
            }
        }

        return null;
    }

    internal void UnloadAll()
    {
        foreach (var scene in loaded.ToArray())
            End(scene);

        lasting.End();
    }

    private static string NameIn(string path) => Path.GetFileNameWithoutExtension(path);

    private static T? FindActive<T>(SceneObject place)
        where T : class
    {
        if (!place.IsActiveInHierarchy)
            return null;

        foreach (var component in place.Components)
        {
            if (component is T found && component.IsActiveAndEnabled)
                return found;
        }

        foreach (var child in place.Children)
        {
            if (FindActive<T>(child) is { } found)
                return found;
        }

        return null;
    }

    private void BeginNext()
    {
        var next = waiting.MaxBy(load => load.Priority)!;
        waiting.Remove(next);
        Advance(next);
    }

    private void Advance(SceneLoad load)
    {
        if (load.AllowsActivation)
        {
            Activate(load);
            return;
        }

        load.Report(SceneLoad.Ready);
        world.Post(() => Advance(load));
    }

    private void Activate(SceneLoad load)
    {
        var template = world.Options.Scenes.FirstOrDefault(each => each.Name == load.Name);
        if (template is null)
        {
            load.Fail(new InvalidOperationException($"There is no scene '{load.Name}'. Known: {string.Join(", ", world.Options.Scenes)}."));
            return;
        }

        var scene = new Scene(world, load.Name);
        try
        {
            template.Build(scene);
        }
        catch (Exception error)
        {
            scene.End();
            load.Fail(error);
            return;
        }

        // Only now, so that the old scenes stay when the new one can't be built.
        if (load.Mode == SceneLoadMode.Single)
        {
            foreach (var old in loaded.ToArray())
                End(old);
        }

        loaded.Add(scene);
        if (load.Mode == SceneLoadMode.Single || active == lasting)
            Active = scene;

        var wokeBefore = waking;
        waking = scene;
        scene.Wake();
        waking = wokeBefore;
        load.Succeed(scene);
    }

    private void End(Scene scene)
    {
        scene.End(lasting);
        loaded.Remove(scene);
        if (active == scene)
            Active = loaded.Count > 0 ? loaded[^1] : lasting;
    }
}
