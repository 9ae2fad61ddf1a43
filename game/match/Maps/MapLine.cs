namespace Borvane.Game.Match.Maps;

/// <summary>
/// A piece that runs from point to point, like a fence, a wall or a hedge. The model of one stretch is repeated, and scaled to
/// fit.
/// </summary>
public abstract class MapLine : MapPiece
{
    /// <summary>The points that it connects, in metres to the east and to the north of its own position.</summary>
    public List<Vector2> Points = [];

    /// <summary>The length of one stretch in metres.</summary>
    protected abstract float Stretch { get; }

    protected abstract float Thickness { get; }

    protected abstract float Height { get; }

    /// <summary>How many different models the stretches have.</summary>
    protected virtual int Looks => 1;

    public override void Prepare()
    {
        for (var look = 0; look < Looks; look++)
            ModelOf(look);
    }

    protected override void AddShapes(SceneObject place)
    {
        foreach (var (side, length) in Sides(place))
            Block(side, 0, 0, length + Thickness * 0.5f, Height, Thickness);
    }

    protected override void AddViews(SceneObject place)
    {
        var number = 0;
        foreach (var (side, length) in Sides(place))
        {
            var count = Math.Max(1, (int)MathF.Round(length / Stretch));
            for (var i = 0; i < count; i++, number++)
            {
                var stretch = side.AddChild(GetType().Name);
                stretch.LocalPosition = new((i + 0.5f) * length / count - length / 2, 0, 0);
                stretch.LocalScale = new(length / count / Stretch, 1, 1);
                stretch.Add(new ModelView { Model = ModelOf(number % Looks) });
            }
        }
    }

    /// <summary>Adds an object halfway between two points, with its x axis pointing from the first to the second.</summary>
    internal static SceneObject AddSide(SceneObject place, Vector2 from, Vector2 to)
    {
        var middle = (from + to) / 2;
        var side = place.AddChild("Side");
        side.Layer = place.Layer;
        side.LocalPosition = new(middle.X, 0, middle.Y);
        side.LocalRotation = Rotations.Look(new(from.Y - to.Y, 0, to.X - from.X));
        return side;
    }

    /// <summary>Draws one stretch along x.</summary>
    protected abstract void Draw(MeshBuilder mesh, uint look);

    protected sealed override void Draw(MeshBuilder mesh) => Draw(mesh, 0);

    private Model ModelOf(int look) => ModelOf((GetType(), Variant, look), mesh => Draw(mesh, (uint)look));

    /// <summary>The object of each side, which is created when it is first asked for.</summary>
    private IEnumerable<(SceneObject Side, float Length)> Sides(SceneObject place)
    {
        for (var i = 0; i + 1 < Points.Count; i++)
        {
            var (from, to) = (Points[i], Points[i + 1]);
            yield return (i < place.Children.Count ? place.Children[i] : AddSide(place, from, to), Vector2.Distance(from, to));
        }
    }
}
