namespace Borvane.Engine;

/// <summary>Holds the object on which keys and gamepad act.</summary>
public sealed class Selection(World world)
{
    private SceneObject? wanted;
    private SceneObject? selected;

    /// <summary>The selected object. Null once it is destroyed.</summary>
    public SceneObject? Selected => selected is { IsDestroyed: true } ? null : selected;

    /// <summary>The object that was selected last. It may be destroyed.</summary>
    internal SceneObject? Last { get; private set; }

    /// <summary>
    /// Whether the controls are just being told of a change. If one of them selects something else, that follows afterwards.
    /// </summary>
    public bool IsChanging { get; private set; }

    /// <summary>The keys that move the selection.</summary>
    public ISelectionKeys? Keys { get; set; }

    /// <summary>Raised when a control on any screen was clicked, or confirmed by key or gamepad.</summary>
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
                Last = selected ?? Last;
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
    /// <summary>The selection on the screens of this world.</summary>
    public Selection Selection => field ??= new Selection(this);
}
