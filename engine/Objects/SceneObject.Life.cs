namespace Borvane.Engine;

/// <content>Placing it in a world, switching it on and off, and destroying it.</content>
public sealed partial class SceneObject
{
    /// <summary>Destroys it with all below it at the end of the frame; until then it lives and can be used.</summary>
    public void Destroy()
    {
        if (world is null)
            throw new InvalidOperationException($"'{Name}' is not in a world, so it can't be destroyed.");

        world.Objects.Mark(this);
    }

    /// <summary>Puts an unplaced tree into a scene and wakes it.</summary>
    internal void Place(World into, Scene scene)
    {
        if (world is not null)
            throw new InvalidOperationException($"'{Name}' is in a world already.");

        JoinTree(into, scene);
        if (Parent is null)
            scene.Add(this);

        RefreshActivity();
    }

    /// <summary>Joins a scene that wakes all its objects together.</summary>
    internal void PlaceAsleep(World into, Scene scene)
    {
        JoinTree(into, scene);
        scene.Add(this);
    }

    /// <summary>Moves it from its parent and its scene to another scene. It keeps its position in the world.</summary>
    internal void MoveToScene(Scene scene)
    {
        SetParent(null);
        Scene!.Remove(this);
        JoinTree(World, scene);
        scene.Add(this);
    }

    /// <summary>
    /// Finds out which objects are active now, then wakes, enables and disables their components: all wake before the first is
    /// enabled.
    /// </summary>
    internal void RefreshActivity()
    {
        if (world is null)
            return;

        var touched = world.Objects.BorrowList();
        UpdateActivity(touched);
        world.Objects.Switch(touched);
    }

    internal void UpdateActivity(List<Component> touched)
    {
        var active = isActive && !IsDestroyed && world is not null && (Parent?.IsActiveInHierarchy ?? Scene!.IsLoaded);
        if (active == IsActiveInHierarchy)
            return;

        IsActiveInHierarchy = active;
        touched.AddRange(components);
        foreach (var child in children)
            child.UpdateActivity(touched);
    }

    internal void Drop(Component component) => components.Remove(component);

    /// <summary>
    /// Ends the whole tree: all of it is switched off before the first component ends. An object that a component moves out of
    /// the tree during this, such as a borrowed one back to its pool, lives on.
    /// </summary>
    internal void End()
    {
        if (IsDestroyed)
            return;

        var ending = World.Objects.BorrowList();
        // Repeated as long as ending components leave new ones in the tree.
        for (CollectInChildren(ending); ending.Count > 0; CollectInChildren(ending))
        {
            foreach (var component in ending)
            {
                if (component.Object.IsWithin(this))
                    component.SwitchOff();
            }

            foreach (var component in ending)
            {
                if (component.Object.IsWithin(this))
                    component.End();
                else
                    component.Refresh();
            }

            ending.Clear();
        }

        World.Objects.Return(ending);
        MarkDead();
        if (Parent is not null)
            Parent.children.Remove(this);
        else
            Scene?.Remove(this);
    }

    private bool IsWithin(SceneObject tree)
    {
        var place = this;
        while (place is not null && place != tree)
            place = place.Parent;

        return place is not null;
    }

    private void MarkDead()
    {
        IsDestroyed = true;
        IsActiveInHierarchy = false;
        foreach (var child in children)
            child.MarkDead();
    }

    private void JoinTree(World into, Scene scene)
    {
        world = into;
        Scene = scene;
        foreach (var child in children)
            child.JoinTree(into, scene);
    }
}
