namespace Borvane.Engine;

/// <summary>Shows a model where its object stands, to the cameras that see the object's layer.</summary>
public sealed class ModelView : Component
{
    private readonly List<(Pivot Pivot, SceneObject Place)> places = [];
    private Matrix4x4[]? palette;

    public required Model Model { get; set; }

    /// <summary>Colours the parts of the model that take a tint.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>Laid over all of it, as strong as its opacity: a hit, a heal, a selection.</summary>
    public Color Overlay { get; set; } = Color.Clear;

    /// <summary>1 is solid; below it the model thins out.</summary>
    public float Opacity { get; set; } = 1;

    /// <summary>It thins out where it would hide somebody who is kept in sight.</summary>
    public bool GivesWay { get; set; }

    /// <summary>From 0, as it stands, to 1: only the foot of what gives way remains.</summary>
    public float Lowered { get; set; }

    public bool CastsShadow { get; set; } = true;

    /// <summary>Drawn with a line around it, so that it stands out from above.</summary>
    public bool IsOutlined { get; set; }

    /// <summary>Left out on slow machines: grass, pebbles.</summary>
    public bool IsDetail { get; set; }

    /// <summary>Where each bone has taken what follows it; at rest until somebody poses it.</summary>
    public Matrix4x4[] Palette => palette ??= RestPalette();

    public void Pose(ReadOnlySpan<BonePose> pose)
    {
        Model.Skeleton?.Pose(pose, Palette);
        foreach (var (pivot, place) in places)
            Move(place, pivot);
    }

    /// <summary>An object that goes where a pivot goes, for things to hang on. It stands below the view's own, under the pivot's name.</summary>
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
