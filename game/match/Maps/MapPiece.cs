using System.Collections.Concurrent;
using Borvane.Game.Core;

namespace Borvane.Game.Match.Maps;

/// <summary>
/// A thing that stands on a map. Its class defines its collision shapes and its model: the server uses only the shapes, the
/// client both.
/// </summary>
public abstract class MapPiece
{
    private const float Foundation = 0.2f;

    // Models never change, so a process needs each of them once.
    private static readonly ConcurrentDictionary<object, Lazy<Model>> Models = new();

    /// <summary>Metres to the east and to the north of the map's middle.</summary>
    public Vector2 At;

    /// <summary>Degrees that it is turned, clockwise as seen from above. At 0 its front looks south.</summary>
    public float Yaw;

    public float Scale = 1;

    /// <summary>Selects one of the looks that this kind of piece has.</summary>
    public int Variant;

    /// <summary>Builds the scene object.</summary>
    /// <param name="isSeen">Whether to add models: a match server needs none.</param>
    public SceneObject Build(bool isSeen)
    {
        var built = new SceneObject(GetType().Name)
        {
            Layer = Layer.Environment,
            LocalPosition = new(At.X, 0, At.Y),
            LocalRotation = Rotations.FromEuler(new(0, Yaw, 0)),
            LocalScale = new(Scale),
        };
        AddShapes(built);
        if (!isSeen)
            return built;

        AddViews(built);
        var views = new List<ModelView>();
        built.CollectInChildren(views);
        foreach (var view in views)
            view.GivesWay = true;

        return built;
    }

    protected virtual Model Model => ModelOf((GetType(), Variant), Draw);

    /// <summary>False for pieces that are low or stand against a wall: nobody would miss their shadow.</summary>
    protected virtual bool CastsShadow => true;

    /// <summary>Builds the models ahead of time. May be called on any thread.</summary>
    public virtual void Prepare() => _ = Model;

    /// <summary>Changes the ground below it, so that no grass grows through a floor for example.</summary>
    internal virtual void AddGround(GroundBuilder ground)
    {
    }

    /// <summary>
    /// Adds the collision shapes. All of them must reach into the ground, because blasts and kicks are tested at ground level.
    /// </summary>
    protected virtual void AddShapes(SceneObject place)
    {
    }

    protected virtual void AddViews(SceneObject place) =>
        place.Add(new ModelView { Model = Model, CastsShadow = CastsShadow });

    /// <summary>Draws the piece at the origin, with its front towards -z.</summary>
    protected abstract void Draw(MeshBuilder mesh);

    /// <summary>Returns the model of a look. It is drawn when it is first asked for, and each drawing makes a mesh.</summary>
    protected static Model ModelOf(object look, params Action<MeshBuilder>[] drawings) =>
        Models.GetOrAdd(look, static (look, drawings) => new Lazy<Model>(() => new Model($"{look}", [.. drawings.Select(Build)])), drawings).Value;

    private static MeshData Build(Action<MeshBuilder> draw)
    {
        var mesh = new MeshBuilder();
        draw(mesh);
        return mesh.Build();
    }

    /// <summary>Adds a solid box that reaches into the ground, so that rays along the ground don't pass below it.</summary>
    protected static void Block(SceneObject place, float x, float z, float width, float height, float depth) =>
        place.Add(new BoxShape { Center = new(x, (height - Foundation) / 2, z), Size = new(width, height + Foundation, depth) });

    /// <summary>Adds a solid post. The round lower end of its capsule is below the ground.</summary>
    protected static void Post(SceneObject place, float radius, float height, float x = 0, float z = 0) =>
        place.Add(new CapsuleShape { Center = new(x, (height - radius) / 2, z), Radius = radius, Height = height + radius });
}
