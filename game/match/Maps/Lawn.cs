namespace Borvane.Game.Match.Maps;

/// <summary>A square of grass. Its model is built when it is first used.</summary>
public readonly record struct GrassSquare(Vector3 Place, Lazy<Model> Model);

/// <summary>
/// Adds the grass one square a frame, starting near the point that the camera looks at, so that the first frame doesn't wait for
/// all of it.
/// </summary>
public sealed class Lawn : Component
{
    private static readonly Plane Ground = new(Vector3.UnitY, 0);

    private readonly List<GrassSquare> waiting = [];

    public required IReadOnlyList<GrassSquare> Squares { get; init; }

    protected override void Created() => waiting.AddRange(Squares);

    protected override void Update()
    {
        if (World.View.MainCamera is not { } camera)
            return;

        var sight = new Ray(camera.Position, camera.Object.Forward);
        var middle = sight.Meets(Ground, out var distance) ? sight.At(distance) : sight.Origin;
        var nearest = 0;
        for (var i = 1; i < waiting.Count; i++)
        {
            if (Vector3.DistanceSquared(waiting[i].Place, middle) < Vector3.DistanceSquared(waiting[nearest].Place, middle))
                nearest = i;
        }

        Grow(waiting[nearest]);
        waiting.RemoveAt(nearest);
        IsEnabled = waiting.Count > 0;
    }

    private void Grow(GrassSquare square)
    {
        if (square.Model.Value.Meshes[0].Vertices.Length == 0)
            return;

        var grass = Object.AddChild("Grass");
        grass.Layer = Object.Layer;
        grass.LocalPosition = square.Place;
        grass.Add(new ModelView { Model = square.Model.Value, IsDetail = true, CastsShadow = false });
    }
}
