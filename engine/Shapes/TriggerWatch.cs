namespace Borvane.Engine;

/// <summary>Keeps track of which shapes are in which triggers, and tells the components on both objects.</summary>
internal sealed class TriggerWatch(ShapeGrid volumes, LayerTable layers, Log log)
{
    private readonly List<Shape> restless = [];
    private readonly List<Meeting> meetings = [];
    private readonly HashSet<(Shape, Shape)> known = [];
    private readonly Stack<Meeting> spare = new();
    private int depth;

    private enum Change
    {
        Entered,
        Stayed,
        Left,
    }

    /// <summary>Notes a shape that may have entered or left something.</summary>
    public void Disturb(Shape shape)
    {
        if (shape.IsRestless || !shape.CanTrigger)
            return;

        shape.IsRestless = true;
        restless.Add(shape);
    }

    public void Evaluate()
    {
        // Finds all changes before it calls any component, as those may move and disable shapes.
        var old = meetings.Count;
        FindChanges();
        depth++;
        for (var i = 0; i < meetings.Count; i++)
        {
            var meeting = meetings[i];
            if (meeting.IsParting)
                End(meeting, gone: null);
            else if (!meeting.IsOver)
                Tell(meeting, i < old ? Change.Stayed : Change.Entered);
        }

        depth--;
        Forget();
    }

    /// <summary>
    /// Ends all meetings of a shape at once. The components on its own object are told too, unless the object itself goes.
    /// </summary>
    public void Leave(Shape shape, bool objectGoes)
    {
        depth++;
        for (var i = 0; i < meetings.Count; i++)
        {
            if (meetings[i].One == shape || meetings[i].Other == shape)
                End(meetings[i], objectGoes ? shape : null);
        }

        depth--;
        Forget();
    }

    private void FindChanges()
    {
        foreach (var meeting in meetings)
            meeting.IsParting = (meeting.One.IsRestless || meeting.Other.IsRestless) && !Meet(meeting.One, meeting.Other);

        foreach (var shape in restless)
        {
            shape.IsRestless = false;
            if (shape.Grid is null)
                continue;

            foreach (var slot in volumes.Collect(volumes.FormOf(shape.Slot).Bounds, layers.MaskOf(shape.Layer)))
            {
                var other = volumes.ShapeAt(slot);
                var pair = shape.Number < other.Number ? (shape, other) : (other, shape);
                if (Meet(shape, other) && known.Add(pair))
                    Begin(pair);
            }
        }

        restless.Clear();
    }

    private bool Meet(Shape one, Shape other) =>
        (one.IsTrigger || other.IsTrigger) && one.CanTrigger && other.CanTrigger
        && one.Object != other.Object
        && layers.Meets(one.Layer, other.Layer)
        && volumes.FormOf(one.Slot).Touches(volumes.FormOf(other.Slot));

    private void Begin((Shape One, Shape Other) pair)
    {
        if (!spare.TryPop(out var meeting))
            meeting = new Meeting();

        meeting.Begin(pair.One, pair.Other);
        meetings.Add(meeting);
    }

    private void End(Meeting meeting, Shape? gone)
    {
        if (meeting.IsOver)
            return;

        meeting.IsOver = true;
        meeting.IsParting = false;
        known.Remove((meeting.One, meeting.Other));
        if (meeting.OneKnows && meeting.One != gone)
            Tell(meeting.One, meeting.Other, Change.Left);

        if (meeting.OtherKnows && meeting.Other != gone)
            Tell(meeting.Other, meeting.One, Change.Left);
    }

    private void Tell(Meeting meeting, Change change)
    {
        // The components that are told first may end the meeting. Then the others are never told of it.
        meeting.OneKnows = true;
        Tell(meeting.One, meeting.Other, change);
        if (meeting.IsOver)
            return;

        meeting.OtherKnows = true;
        Tell(meeting.Other, meeting.One, change);
    }

    private void Tell(Shape listener, Shape about, Change change)
    {
        if (change == Change.Stayed && !listener.Object.HasTriggerStayed)
            return;

        var components = listener.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (!component.HasWoken || component.IsDestroyed)
                continue;

            try
            {
                switch (change)
                {
                    case Change.Entered:
                        component.RunTriggerEntered(about);
                        break;
                    case Change.Stayed:
                        component.RunTriggerStayed(about);
                        break;
                    default:
                        component.RunTriggerLeft(about);
                        break;
                }
            }
            catch (Exception error)
            {
                log.Exception(error, component);
            }
        }
    }

    private void Forget()
    {
        if (depth > 0)
            return;

        var kept = 0;
        for (var i = 0; i < meetings.Count; i++)
        {
            if (!meetings[i].IsOver)
            {
                meetings[kept++] = meetings[i];
                continue;
            }

            // Otherwise a reused meeting would keep the objects of an unloaded scene in memory.
            meetings[i].Begin(null!, null!);
            spare.Push(meetings[i]);
        }

        meetings.RemoveRange(kept, meetings.Count - kept);
    }

    private sealed class Meeting
    {
        public Shape One { get; private set; } = null!;

        public Shape Other { get; private set; } = null!;

        public bool OneKnows { get; set; }

        public bool OtherKnows { get; set; }

        /// <summary>Whether they have separated, but their components have not been told yet.</summary>
        public bool IsParting { get; set; }

        public bool IsOver { get; set; }

        public void Begin(Shape one, Shape other)
        {
            One = one;
            Other = other;
            OneKnows = false;
            OtherKnows = false;
            IsParting = false;
            IsOver = false;
        }
    }
}
