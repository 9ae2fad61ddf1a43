namespace Borvane.Engine;

/// <summary>Shows a model at the place of its object, to the cameras that see the object's layer.</summary>
public sealed class ModelView : Component
{
    private readonly List<(Pivot Pivot, SceneObject Place)> places = [];
    private Matrix4x4[]? palette;

    public required Model Model { get; set; }

    /// <summary>Colours the parts of the model that take a tint.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>A colour over the whole model, as strong as its opacity: for a hit, a heal, a selection.</summary>
    public Color Overlay { get; set; } = Color.Clear;

    /// <summary>1 is solid. Below that, the model dissolves.</summary>
    public float Opacity { get; set; } = 1;

    /// <summary>Whether it dissolves where it would hide an object with <see cref="KeptInSight"/>.</summary>
    public bool GivesWay { get; set; }

    /// <summary>How far everything above its foot has dissolved, from 0 to 1.</summary>
    public float Lowered { get; set; }

    public bool CastsShadow { get; set; } = true;

    /// <summary>Whether it is drawn with an outline, so that it stands out from above.</summary>
    public bool IsOutlined { get; set; }

    /// <summary>Whether it is left out on slow machines, like grass and pebbles.</summary>
    public bool IsDetail { get; set; }

    /// <summary>The skinning matrix of each bone. Identity, which is the rest pose, until <see cref="Pose"/> is called.</summary>
    public Matrix4x4[] Palette => palette ??= RestPalette();

    public void Pose(ReadOnlySpan<BonePose> pose)
    {
        Model.Skeleton?.Pose(pose, Palette);
        foreach (var (pivot, place) in places)
            Move(place, pivot);
    }

    /// <summary>
    /// Returns an object that follows a pivot, to attach things to. It is a child of the view's own object, with the pivot's
    /// name.
    /// </summary>
    public SceneObject PlaceAt(string pivot)
    {
        foreach (var known in places)
        {
            if (known.Pivot.Name == pivot)
                return known.Place;
        }

        var found = Model.FindPivot(pivot);
        var place = Object.AddChild(pivot);
        places.Add((found, place));
        Move(place, found);
        return place;
    }

    protected override void Enabled() => World.View.Models.Add(this);

    protected override void Disabled() => World.View.Models.Remove(this);

    private void Move(SceneObject place, in Pivot pivot)
    {
        var bone = pivot.Bone < 0 ? Matrix4x4.Identity : Palette[pivot.Bone];
        place.LocalPosition = Vector3.Transform(pivot.Position, bone);
        place.LocalRotation = Quaternion.CreateFromRotationMatrix(bone) * Rotations.FromEuler(pivot.Turn);
    }

    private Matrix4x4[] RestPalette()
    {
        var rest = new Matrix4x4[Model.Skeleton?.Bones.Length ?? 0];
        Array.Fill(rest, Matrix4x4.Identity);
        return rest;
    }
}
