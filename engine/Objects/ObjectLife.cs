namespace Borvane.Engine;

/// <summary>Runs the callbacks of every component of a world, in the order in which they woke.</summary>
internal sealed class ObjectLife(World world)
{
    private readonly StepList updates = new();
    private readonly StepList lateUpdates = new();
    private readonly List<SceneObject> markedObjects = [];
    private readonly List<Component> markedComponents = [];
    private readonly Stack<List<Component>> spareLists = new();
    private List<Component> awaitingStart = [];
    private List<Component> starting = [];
    private long lastNumber;

    public List<Component> BorrowList() => spareLists.TryPop(out var list) ? list : [];

    /// <summary>Wakes, enables and disables components whose objects changed: all wake before the first is enabled.</summary>
    public void Switch(List<Component> touched)
    {
        SortByOrder(touched);
        foreach (var component in touched)
        {
            if (component.Object.IsActiveInHierarchy)
                component.Wake();
        }

        foreach (var component in touched)
            component.Refresh();

        Return(touched);
    }

    public void Return(List<Component> list)
    {
        list.Clear();
        spareLists.Push(list);
    }

    public void Enlist(Component component)
    {
        component.Number = ++lastNumber;
        if (component.Kind.HasUpdate)
            updates.Add(component);

        if (component.Kind.HasLateUpdate)
            lateUpdates.Add(component);
    }

    public void AwaitStart(Component component)
    {
        if (component.AwaitsStart)
            return;

        component.AwaitsStart = true;
        awaitingStart.Add(component);
    }

    public void RunStarts()
    {
        while (awaitingStart.Count > 0)
        {
            (starting, awaitingStart) = (awaitingStart, starting);
            starting.Sort(StepList.ByPlace);
            foreach (var component in starting)
            {
                component.AwaitsStart = false;
                if (component.IsRunning && !component.HasStarted)
                    component.Start();
            }

            starting.Clear();
        }
    }

    public void RunUpdates() => Run(updates, static component => component.RunUpdate());

    public void RunLateUpdates() => Run(lateUpdates, static component => component.RunLateUpdate());

    public void Mark(SceneObject marked) => markedObjects.Add(marked);

    public void Mark(Component marked) => markedComponents.Add(marked);

    /// <summary>Ends what was destroyed in this frame, and whatever that destroys in turn.</summary>
    public void DestroyMarked()
    {
        while (markedComponents.Count > 0 || markedObjects.Count > 0)
        {
            for (var i = 0; i < markedComponents.Count; i++)
            {
                markedComponents[i].End();
                markedComponents[i].Object.Drop(markedComponents[i]);
            }

            markedComponents.Clear();
            for (var i = 0; i < markedObjects.Count; i++)
                markedObjects[i].End();

            markedObjects.Clear();
        }
    }

    private void Run(StepList steps, Action<Component> step)
    {
        foreach (var component in steps.Present())
        {
            if (!component.IsRunning || !component.HasStarted)
                continue;

            try
            {
                step(component);
            }
            catch (Exception error)
            {
                world.Log.Exception(error, component);
            }
        }
    }

    /// <summary>Sorts without changing the sequence within one order: parents stay before children. Allocates nothing.</summary>
    private static void SortByOrder(List<Component> touched)
    {
        for (var i = 1; i < touched.Count; i++)
        {
            var component = touched[i];
            var place = i;
            for (; place > 0 && touched[place - 1].Kind.Order > component.Kind.Order; place--)
                touched[place] = touched[place - 1];

            touched[place] = component;
        }
    }
}
