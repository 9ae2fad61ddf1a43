namespace Borvane.Engine;

public sealed partial class World
{
    /// <summary>Places an object in the active scene, or below a parent, and wakes it within the call.</summary>
    public SceneObject Place(SceneObject placed, SceneObject? parent = null)
    {
        if (parent is null)
            placed.Place(this, Scenes.Receiving);
        else
            placed.SetParent(parent, ParentMode.KeepLocal);

        return placed;
    }

    /// <summary>Builds an object from a template and places it.</summary>
    public SceneObject Instantiate(Template template, Vector3 position = default, Quaternion? rotation = null, SceneObject? parent = null)
    {
        var made = template.Make();
        made.LocalPosition = position;
        made.LocalRotation = rotation ?? Quaternion.Identity;
        return Place(made, parent);
    }
}
