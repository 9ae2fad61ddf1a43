namespace Borvane.Engine;

/// <content>Position, rotation and scale. Left-handed: y up, z forward.</content>
public sealed partial class SceneObject
{
    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;
    private Vector3 position;
    private Quaternion rotation = Quaternion.Identity;
    private Vector3 scale = Vector3.One;
    private bool isStale;
    private Shape? firstShape;

    public Vector3 LocalPosition
    {
        get => localPosition;
        set => Change(ref localPosition, value);
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set => Change(ref localRotation, value);
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set => Change(ref localScale, value);
    }

    public Vector3 Position
    {
        get
        {
            Settle();
            return position;
        }
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Settle();
            return rotation;
        }
        set => LocalRotation = Parent is null ? value : Quaternion.Conjugate(Parent.Rotation) * value;
    }

    /// <summary>The scale in the world. Not exact for a rotated object below one that is scaled unevenly.</summary>
    public Vector3 Scale
    {
        get
        {
            Settle();
            return scale;
        }
        set => LocalScale = Parent is null ? value : Divide(value, Parent.Scale);
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Forward
    {
        get => Vector3.Transform(Vector3.UnitZ, Rotation);
        set
        {
            if (value.Unit() != Vector3.Zero)
                Rotation = Rotations.Look(value);
        }
    }

    public Matrix4x4 WorldMatrix =>
        Matrix4x4.CreateScale(Scale) * Matrix4x4.CreateFromQuaternion(Rotation) * Matrix4x4.CreateTranslation(Position);

    public Vector3 ToWorld(Vector3 point) => Position + Vector3.Transform(point * Scale, Rotation);

    public Vector3 ToLocal(Vector3 point) =>
        Divide(Vector3.Transform(point - Position, Quaternion.Conjugate(Rotation)), Scale);

    private static Vector3 Divide(Vector3 value, Vector3 by) =>
        new(by.X == 0 ? 0 : value.X / by.X, by.Y == 0 ? 0 : value.Y / by.Y, by.Z == 0 ? 0 : value.Z / by.Z);

    internal void AddShape(Shape shape)
    {
        shape.Next = firstShape;
        firstShape = shape;
    }

    internal void RemoveShape(Shape shape)
    {
        if (firstShape == shape)
        {
            firstShape = shape.Next;
            return;
        }

        for (var before = firstShape; before is not null; before = before.Next)
        {
            if (before.Next == shape)
                before.Next = shape.Next;
        }
    }

    /// <summary>Sets a part of the pose. An equal value changes nothing, so all transforms below the object stay valid.</summary>
    private void Change<T>(ref T part, T value)
        where T : struct, IEquatable<T>
    {
        if (part.Equals(value))
            return;

        part = value;
        MarkMoved();
    }

    private void MarkShapes()
    {
        for (var shape = firstShape; shape is not null; shape = shape.Next)
            shape.MarkStale();
    }

    private void MarkMoved()
    {
        // Below a stale object everything is stale already.
        if (isStale)
            return;

        isStale = true;
        MarkShapes();
        foreach (var child in children)
            child.MarkMoved();
    }

    private void Settle()
    {
        if (!isStale)
            return;

        isStale = false;
        if (Parent is null)
        {
            position = localPosition;
            rotation = localRotation;
            scale = localScale;
            return;
        }

        position = Parent.ToWorld(localPosition);
        rotation = Parent.Rotation * localRotation;
        scale = Parent.Scale * localScale;
    }
}
