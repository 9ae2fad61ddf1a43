using System.Diagnostics.CodeAnalysis;

namespace Borvane.Engine;

/// <summary>Defines what happens to an object's position when it changes its parent.</summary>
public enum ParentMode
{
    /// <summary>It stays where it is in the world.</summary>
    KeepWorld,

    /// <summary>It keeps its local position, rotation and scale, now relative to the new parent.</summary>
    KeepLocal,

    /// <summary>It moves to the parent's origin and keeps its own scale.</summary>
    ToOrigin,
}

/// <summary>An object in a scene: a position, components, and objects below it.</summary>
public sealed partial class SceneObject(string name)
{
    private readonly List<Component> components = [];
    private readonly List<SceneObject> children = [];
    private World? world;
    private bool isActive = true;

    public string Name { get; set; } = name;

    public string Tag { get; set; } = "";

    /// <summary>From 0 to 31: decides what it collides with and which cameras see it.</summary>
    public int Layer
    {
        get;
        set
        {
            ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)value, 31u, nameof(Layer));
            field = value;
            MarkShapes();
        }
    }

    /// <summary>The template that it was built from, if any.</summary>
    public Template? Template { get; init; }

    public World World => world ?? throw new InvalidOperationException($"'{Name}' is not in a world yet.");

    /// <summary>The scene that it belongs to; null before it is placed.</summary>
    public Scene? Scene { get; private set; }

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => children;

    public IReadOnlyList<Component> Components => components;

    /// <summary>True once it is destroyed. References to it don't become null.</summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>Whether it stays when its scene is unloaded, with everything below it.</summary>
    public bool OutlivesScene { get; set; }

    /// <summary>Whether the object itself is switched on. Everything above it must be on too.</summary>
    public bool IsActive
    {
        get => isActive;
        set
        {
            if (isActive == value)
                return;

            isActive = value;
            RefreshActivity();
        }
    }

    public bool IsActiveInHierarchy { get; private set; }

    /// <summary>Whether one of its components handles <see cref="Component.TriggerStayed"/>. Hardly any does.</summary>
    internal bool HasTriggerStayed { get; private set; }

    /// <summary>Adds a component. On a placed, active object it wakes within the call.</summary>
    public T Add<T>(T component)
        where T : Component
    {
        component.Attach(this);
        components.Add(component);
        HasTriggerStayed |= component.Kind.HasTriggerStayed;
        if (IsActiveInHierarchy)
        {
            component.Wake();
            component.Refresh();
        }

        return component;
    }

    /// <summary>Adds a new, empty object below this one.</summary>
    public SceneObject AddChild(string name)
    {
        var child = new SceneObject(name) { Layer = Layer };
        child.SetParent(this, ParentMode.KeepLocal);
        return child;
    }

    public T? Get<T>()
        where T : class
    {
        foreach (var component in components)
        {
            if (component is T found && !component.IsDestroyed)
                return found;
        }

        return null;
    }

    public bool TryGet<T>([NotNullWhen(true)] out T? found)
        where T : class => (found = Get<T>()) is not null;

    /// <summary>The component on this object or on its nearest ancestor that has one.</summary>
    public T? GetInParents<T>()
        where T : class
    {
        for (var place = this; place is not null; place = place.Parent)
        {
            if (place.Get<T>() is { } found)
                return found;
        }

        return null;
    }

    /// <summary>The first component on this object or below it.</summary>
    public T? GetInChildren<T>()
        where T : class
    {
        if (Get<T>() is { } own)
            return own;

        foreach (var child in children)
        {
            if (child.GetInChildren<T>() is { } found)
                return found;
        }

        return null;
    }

    /// <summary>Adds every component on this object and below it to a list.</summary>
    public void CollectInChildren<T>(ICollection<T> into)
        where T : class
    {
        foreach (var component in components)
        {
            if (component is T found && !component.IsDestroyed)
                into.Add(found);
        }

        foreach (var child in children)
            child.CollectInChildren(into);
    }

    /// <summary>A child by its path: "Visual/Hand".</summary>
    public SceneObject? Find(string path)
    {
        var place = this;
        foreach (var part in path.Split('/'))
        {
            place = place.children.Find(child => child.Name == part);
            if (place is null)
                return null;
        }

        return place;
    }

    public void SetParent(SceneObject? parent, ParentMode mode = ParentMode.KeepWorld)
    {
        // A destroyed object must not join a scene again: unloading that scene would never end.
        if (IsDestroyed)
            return;

        for (var above = parent; above is not null; above = above.Parent)
        {
            if (above == this)
                throw new InvalidOperationException($"'{Name}' can't be placed below itself.");
        }

        var position = Position;
        var rotation = Rotation;
        var scale = Scale;
        if (Parent is not null)
            Parent.children.Remove(this);
        else
            Scene?.Remove(this);

        Parent = parent;
        if (parent is not null)
            parent.children.Add(this);
        else
            Scene?.Add(this);

        MarkMoved();
        switch (mode)
        {
            case ParentMode.KeepWorld:
                Position = position;
                Rotation = rotation;
                Scale = scale;
                break;
            case ParentMode.ToOrigin:
                LocalPosition = Vector3.Zero;
                LocalRotation = Quaternion.Identity;
                break;
        }

        if (parent is { world: not null } && (parent.world != world || parent.Scene != Scene))
            JoinTree(parent.world, parent.Scene!);

        RefreshActivity();
    }

    /// <summary>Moves it to an index among its siblings, which are shown in their order.</summary>
    public void MoveAmongSiblings(int index)
    {
        if (Parent is null)
            return;

        Parent.children.Remove(this);
        Parent.children.Insert(Math.Clamp(index, 0, Parent.children.Count), this);
    }

    public override string ToString() => Name;
}
