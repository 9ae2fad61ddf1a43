namespace Borvane.Engine;

/// <summary>The keys, buttons and sticks that move the selection.</summary>
public interface ISelectionKeys
{
    /// <summary>From -1 to 1 on each axis; right and up are positive.</summary>
    Vector2 Direction { get; }

    bool IsSubmitPressed { get; }

    bool IsCancelPressed { get; }

    /// <summary>Marks the keys as taken, so that the match below doesn't see them.</summary>
    void TakeDirection();

    void TakeSubmit();

    void TakeCancel();
}

/// <summary>Reads the keys from the actions of an action map.</summary>
public sealed class SelectionKeys<TAction>(ActionMap<TAction> map, TAction horizontal, TAction vertical, TAction submit, TAction cancel) : ISelectionKeys
    where TAction : unmanaged, Enum
{
    public Vector2 Direction => new(map.WithTaken(horizontal), map.WithTaken(vertical));

    public bool IsSubmitPressed => map.Buttons.IsPressed(submit);

    public bool IsCancelPressed => map.Buttons.IsPressed(cancel);

    public void TakeDirection()
    {
        map.Take(horizontal);
        map.Take(vertical);
    }

    public void TakeSubmit() => map.Take(submit);

    public void TakeCancel() => map.Take(cancel);
}
