namespace Borvane.Engine;

/// <summary>Repeats the press of a key that is held down.</summary>
internal struct KeyRepeat
{
    private const float First = 0.4f;
    private const float Next = 0.08f;

    private float wait;
    private bool wasHeld;

    /// <summary>Whether the key counts as pressed in this frame.</summary>
    /// <param name="isNew">Whether another key is held than before.</param>
    public bool IsDue(bool isHeld, float seconds, bool isNew = false)
    {
        wait -= seconds;
        var isFirst = isHeld && (!wasHeld || isNew);
        wasHeld = isHeld;
        if (!isHeld || !isFirst && wait > 0)
            return false;

        wait = isFirst ? First : Next;
        return true;
    }
}
