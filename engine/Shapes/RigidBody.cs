namespace Borvane.Engine;

/// <summary>Enables or disables all shapes on its object and below. Nothing here falls or is pushed.</summary>
public sealed class RigidBody : Component
{
    public bool DetectsCollisions
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            var shapes = new List<Shape>();
            Object.CollectInChildren(shapes);
            foreach (var shape in shapes)
                shape.IsEnabled = value;
        }
    } = true;
}
