namespace Borvane.Engine;

/// <summary>
/// A solid body that queries find, or with <see cref="IsTrigger"/> a volume that notices what enters and leaves it.
/// </summary>
public abstract class Shape : Component
{
    /// <summary>Its middle in the object's space.</summary>
    public Vector3 Center { get; set => Change(ref field, value); }

    public bool IsTrigger
    {
        get;
        set
        {
            if (field == value)
                return;

            if (Grid is null)
            {
                field = value;
                return;
            }

            World.Shapes.Remove(this, objectGoes: false);
            field = value;
            World.Shapes.Add(this);
        }
    }

    public int Layer => Object.Layer;

    /// <summary>Whether it is the capsule that moves a character, rather than something to hit.</summary>
    public bool IsMover => this is CapsuleMover;

    /// <summary>The axis-aligned box around it, at its current place.</summary>
    public Bounds Bounds => Measure().Bounds;

    /// <summary>
    /// Whether it belongs to a mover, like the shapes by which shots hit characters. Such shapes don't stop movers. Determined each
    /// time the shape is enabled, because searching its parents in every step would take long.
    /// </summary>
    internal bool BelongsToMover { get; set; }

    /// <summary>The next shape on the same object.</summary>
    internal Shape? Next { get; set; }

    /// <summary>The grid that contains it while it is enabled.</summary>
    internal ShapeGrid? Grid { get; set; }

    internal int Slot { get; set; }

    /// <summary>Whether it has moved or changed, and its grid is not updated yet.</summary>
    internal bool IsStale { get; set; }

    /// <summary>Whether it has moved or changed since the triggers were last evaluated.</summary>
    internal bool IsRestless { get; set; }

    /// <summary>Whether triggers notice it.</summary>
    internal virtual bool CanTrigger => IsTrigger;

    /// <summary>Returns its geometry in world space.</summary>
    internal abstract RoundedBox Measure();

    internal void MarkStale()
    {
        if (Grid is not null && !IsStale)
            World.Shapes.NoteMove(this);
    }

    private protected void Change<T>(ref T measure, T value)
    {
        measure = value;
        MarkStale();
    }

    protected override void Enabled() => World.Shapes.Add(this);

    // If the shape itself is neither disabled nor being destroyed, then its whole object is.
    protected override void Disabled() => World.Shapes.Remove(this, objectGoes: IsEnabled && !IsEnding);
}
