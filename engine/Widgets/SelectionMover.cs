namespace Borvane.Engine;

/// <summary>
/// Moves the selection to the nearest control in a direction, and passes the player's other keys to the selected control.
/// </summary>
internal sealed class SelectionMover(World world)
{
    private const float LeastReach = 0.5f;

    /// <summary>The weight of distance to the side, relative to distance straight ahead.</summary>
    private const float AsideWeight = 2.5f;

    private readonly List<Control> reachable = [];
    private Vector2 step;
    private KeyRepeat repeat;

    public void Follow(float seconds)
    {
        var control = world.Selection.Selected?.Get<Control>();
        if (world.Selection.Keys is { } keys)
            Follow(keys, control, seconds);

        if (control is { IsSelected: true })
            control.Read(seconds);
    }

    private void Follow(ISelectionKeys keys, Control? control, float seconds)
    {
        if (keys.IsSubmitPressed && control is { Reacts: true })
        {
            keys.TakeSubmit();
            control.Use();
        }
        else if (keys.IsSubmitPressed && world.Selection.Selected is null && Move(null, default))
        {
            // After the selection was cleared, the first press of a key only selects a control.
            keys.TakeSubmit();
        }

        if (keys.IsCancelPressed && IsCancelled())
            keys.TakeCancel();

        if (IsStep(keys.Direction, seconds) && (control?.Direct(step) == true || Move(control, step)))
            keys.TakeDirection();
    }

    /// <summary>
    /// Cancels the nearest thing that can be cancelled, from the selected object upwards. If a click beside everything has cleared
    /// the selection, the search starts at the last selected object.
    /// </summary>
    private bool IsCancelled()
    {
        for (var place = world.Selection.Last; place is not null; place = place.Parent)
        {
            if (place.IsActiveInHierarchy && place.Get<ICancellable>()?.Cancel() == true)
                return true;
        }

        return false;
    }

    private bool IsStep(Vector2 direction, float seconds)
    {
        var next = MathF.Max(MathF.Abs(direction.X), MathF.Abs(direction.Y)) < LeastReach ? Vector2.Zero
            : MathF.Abs(direction.X) > MathF.Abs(direction.Y) ? new(MathF.Sign(direction.X), 0)
            : new Vector2(0, MathF.Sign(direction.Y));
        var isNew = next != step;
        step = next;
        return repeat.IsDue(step != Vector2.Zero, seconds, isNew);
    }

    private bool Move(Control? from, Vector2 way)
    {
        FindReachable();
        if (reachable.Count == 0)
            return false;

        var found = from is null ? Begin() : Nearest(from, way);
        if (found is null)
            return true;

        world.Selection.Select(found.Object);
        found.Reveal();
        return true;
    }

    /// <summary>The last selected control if it can be reached, otherwise the first one in reading order.</summary>
    private Control Begin()
    {
        var first = reachable[0];
        foreach (var control in reachable)
        {
            if (control.Object == world.Selection.Last)
                return control;

            var (a, b) = (control.Area, first.Area);
            if (a.Low.Y > b.High.Y || a.High.Y > b.Low.Y && a.Low.X < b.Low.X)
                first = control;
        }

        return first;
    }

    private Control? Nearest(Control from, Vector2 way)
    {
        Control? nearest = null;
        var least = float.MaxValue;
        var along = way.X != 0 ? 0 : 1;
        var sign = way[along];
        foreach (var control in reachable)
        {
            var (a, b) = (from.Area, control.Area);
            if (control == from || (b.Middle[along] - a.Middle[along]) * sign <= 1)
                continue;

            var ahead = sign > 0 ? b.Low[along] - a.High[along] : a.Low[along] - b.High[along];
            if (ahead < -MathF.Min(a.Size[along], b.Size[along]) / 2)
                continue;

            var across = 1 - along;
            var aside = MathF.Max(0, MathF.Max(b.Low[across] - a.High[across], a.Low[across] - b.High[across]));
            var distance = MathF.Max(0, ahead) + aside * AsideWeight + MathF.Abs(b.Middle[across] - a.Middle[across]) * 0.1f;
            if (distance >= least)
                continue;

            least = distance;
            nearest = control;
        }

        return nearest;
    }

    /// <summary>Finds the controls that can be selected. As with the pointer, those that another screen covers can't.</summary>
    private void FindReachable()
    {
        reachable.Clear();
        var roots = world.Screens.Roots;
        for (var i = roots.Count - 1; i >= 0; i--)
        {
            if (roots[i].HasSelection)
                Collect(roots[i], i);
        }
    }

    private void Collect(Widget widget, int root)
    {
        if (widget is Control { Reacts: true } control && !world.Screens.IsCovered(control.Area.Middle, root))
            reachable.Add(control);

        for (var i = 0; i < widget.Inside.Count; i++)
            Collect(widget.Inside[i], root);
    }
}
