namespace Borvane.Engine;

/// <summary>All enabled screens, from the lowest to the topmost.</summary>
internal sealed class ScreenList
{
    private readonly World world;
    private readonly List<ScreenRoot> roots = [];

    public ScreenList(World world)
    {
        this.world = world;
        var pointer = new WidgetPointer(world);
        var mover = new SelectionMover(world);
        world.Input.Offered.Add(seconds =>
        {
            pointer.Follow();
            mover.Follow(seconds);
        }, this);
    }

    public IReadOnlyList<ScreenRoot> Roots => roots;

    public void Add(ScreenRoot root)
    {
        var place = roots.FindIndex(other => other.Order > root.Order);
        roots.Insert(place < 0 ? roots.Count : place, root);
    }

    public void Remove(ScreenRoot root) => roots.Remove(root);

    /// <summary>Lays them out and draws them, once everything else of the frame is done.</summary>
    public void Show()
    {
        for (var i = 0; i < roots.Count; i++)
        {
            try
            {
                roots[i].Show(world.View.Screen);
            }
            catch (Exception error)
            {
                world.Log.Exception(error, roots[i]);
            }
        }
    }

    /// <summary>The topmost widget at a place that catches the pointer.</summary>
    public Widget? Find(Vector2 place) => Find(place, 0);

    /// <summary>Whether a screen above another one catches the pointer at a place.</summary>
    public bool IsCovered(Vector2 place, int root) => Find(place, root + 1) is not null;

    private Widget? Find(Vector2 place, int lowest)
    {
        for (var i = roots.Count - 1; i >= lowest; i--)
        {
            if (roots[i].Find(place) is { } found)
                return found;
        }

        return null;
    }
}
