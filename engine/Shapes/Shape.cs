namespace Borvane.Engine;

/// <summary>A body that queries find, or with <see cref="IsTrigger"/> a volume that notices who comes and goes.</summary>
public abstract class Shape : Component
{
    /// <summary>Its middle, seen from the object.</summary>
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

    /// <summary>The upright box around it, where it stands now.</summary>
    public Bounds Bounds => Measure().Bounds;

    /// <summary>The next shape on the same object.</summary>
    internal Shape? Next { get; set; }

    /// <summary>The grid that holds it while it is on.</summary>
    internal ShapeGrid? Grid { get; set; }

    internal int Slot { get; set; }

    /// <summary>It moved or changed, and its grid does not know yet.</summary>
    internal bool IsStale { get; set; }

    /// <summary>It moved or changed since the triggers were last evaluated.</summary>
    internal bool IsRestless { get; set; }

    /// <summary>Whether triggers notice it.</summary>
    internal virtual bool CanTrigger => IsTrigger;

    /// <summary>Its geometry in the world.</summary>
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

    // While its own switch is on and its own end has not begun, it is the object that is switched off or destroyed.
    protected override void Disabled() => World.Shapes.Remove(this, objectGoes: IsEnabled && !IsEnding);
}
