namespace Borvane.Engine;

/// <summary>The keys, buttons and sticks that move the selection.</summary>
public interface ISelectionKeys
{
    /// <summary>-1 to 1 each way; right and up are positive.</summary>
    Vector2 Direction { get; }

    bool IsSubmitPressed { get; }

    bool IsCancelPressed { get; }

    /// <summary>Keeps them from the match below.</summary>
    void TakeDirection();

    void TakeSubmit();

    void TakeCancel();
}

/// <summary>Actions that move it.</summary>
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
