namespace Borvane.Engine;

/// <summary>The one thing that keys and gamepad mean.</summary>
public sealed class Selection(World world)
{
    private SceneObject? wanted;
    private SceneObject? selected;

    /// <summary>What has been destroyed is nothing any more.</summary>
    public SceneObject? Selected => selected is { IsDestroyed: true } ? null : selected;

    /// <summary>While those concerned hear of a change. What is selected meanwhile follows it.</summary>
    public bool IsChanging { get; private set; }

    /// <summary>What moves it.</summary>
    public ISelectionKeys? Keys { get; set; }

    /// <summary>Any control of any screen was clicked, or chosen by key or gamepad.</summary>
    public event Action<Control>? Used;

    public void Select(SceneObject? next)
    {
        wanted = next;
        if (IsChanging)
            return;

        IsChanging = true;
        try
        {
            while (selected != wanted)
            {
                var last = selected;
                selected = wanted;
                Tell(last, false);
                Tell(selected, true);
            }
        }
        finally
        {
            IsChanging = false;
        }
    }

    internal void TellUsed(Control control) => world.Log.Tell(Used, used => used(control));

    private void Tell(SceneObject? concerned, bool isSelected)
    {
        if (concerned?.Get<Control>() is { } control)
            world.Log.Guard(() => control.Mark(isSelected), control);
    }
}

public sealed partial class World
{
    /// <summary>What is selected on its screens.</summary>
    public Selection Selection => field ??= new Selection(this);
}
