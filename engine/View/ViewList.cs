namespace Borvane.Engine;

/// <summary>
/// Everything that can be seen in a world. Views add themselves when they are enabled, so the window doesn't have to search for
/// them.
/// </summary>
public sealed class ViewList(World world)
{
    private readonly List<Camera> cameras = [];

    /// <summary>In the order in which they draw, one over the other.</summary>
    public IReadOnlyList<Camera> Cameras => cameras;

    /// <summary>In the order in which they were enabled.</summary>
    public List<VirtualCamera> VirtualCameras { get; } = [];

    public List<ModelView> Models { get; } = [];

    public List<LineView> Lines { get; } = [];

    public List<GroundMark> Marks { get; } = [];

    public List<WorldText> Texts { get; } = [];

    public List<WorldBar> Bars { get; } = [];

    public List<KeptInSight> KeptInSight { get; } = [];

    /// <summary>Sparks, smoke and flashes that live for a moment.</summary>
    public SparkList Sparks { get; } = new();

    /// <summary>Boxes, text and pictures over the game, drawn again in each frame.</summary>
    public ScreenText Screen { get; } = new(world);

    public Fonts Fonts => Fonts.Shared;

    /// <summary>Finds the pictures that texts refer to by name.</summary>
    public Func<string, ScreenPicture?> FindPicture { get; set; } = static _ => null;

    public Jolt Jolt { get; } = new();

    public Daylight Daylight { get; set; } = new();

    public StormRing Storm { get; } = new();

    /// <summary>The size of the window in pixels. The window keeps it up to date.</summary>
    public Vector2 ScreenSize { get; set; } = new(1280, 720);

    /// <summary>
    /// The resolution at which the game is rendered, relative to the window's. It depends on the quality, and the window keeps it
    /// up to date.
    /// </summary>
    public float RenderScale { get; set; } = 1;

    /// <summary>From 0, for old laptops, to 3, for all effects.</summary>
    public int Quality
    {
        get;
        set => field = Math.Clamp(value, 0, 3);
    }
    = 2;

    /// <summary>The camera that shows the game: the first that draws.</summary>
    public Camera? MainCamera => cameras.Count > 0 ? cameras[0] : null;

    internal void Add(Camera camera)
    {
        var place = cameras.FindIndex(other => other.Order > camera.Order);
        cameras.Insert(place < 0 ? cameras.Count : place, camera);
    }

    internal void Remove(Camera camera) => cameras.Remove(camera);
}

public sealed partial class World
{
    /// <summary>Everything that can be seen in this world. It exists even without a window.</summary>
    public ViewList View => field ??= new ViewList(this);
}
