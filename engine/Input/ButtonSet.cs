using System.Runtime.CompilerServices;

namespace Borvane.Engine;

/// <summary>The state of a button in this frame.</summary>
public readonly record struct ButtonState(bool IsHeld, bool WasHeld, float SecondsHeld)
{
    public bool IsPressed => IsHeld && !WasHeld;

    public bool IsReleased => WasHeld && !IsHeld;
}

/// <summary>
/// The buttons of one device. A button that is pressed and released between two frames still counts as pressed for one frame. If
/// it is pressed twice, the presses are reported one after the other.
/// </summary>
public sealed class ButtonSet<TButton>(int count)
    where TButton : unmanaged, Enum
{
    /// <summary>Presses of one button that are kept for later frames. More would take effect too late.</summary>
    private const int MostAhead = 2;

    private readonly ButtonState[] states = new ButtonState[count];
    private readonly bool[] isDown = new bool[count];
    private readonly int[] presses = new int[count];
    private readonly bool[] isTaken = new bool[count];

    public ButtonState this[TButton button] => isTaken[Index(button)] ? default : states[Index(button)];

    public bool IsAnyHeld { get; private set; }

    public bool IsAnyPressed { get; private set; }

    public bool IsHeld(TButton button) => this[button].IsHeld;

    public bool IsPressed(TButton button) => this[button].IsPressed;

    public bool IsReleased(TButton button) => this[button].IsReleased;

    /// <summary>Hides a held button from all other code until the player releases it.</summary>
    public void Take(TButton button) => isTaken[Index(button)] |= states[Index(button)].IsHeld;

    /// <summary>Takes all held buttons.</summary>
    public void TakeAll()
    {
        for (var i = 0; i < isTaken.Length; i++)
            isTaken[i] |= states[i].IsHeld;
    }

    /// <summary>Whether a button was taken and is still held.</summary>
    public bool IsTaken(TButton button) => isTaken[Index(button)];

    /// <summary>Sets a button's state for the next frame.</summary>
    public void Set(TButton button, bool down)
    {
        ref var was = ref isDown[Index(button)];
        if (down && !was)
            presses[Index(button)] = Math.Min(presses[Index(button)] + 1, MostAhead);

        was = down;
    }

    /// <summary>Sets the state of a button whose device is polled.</summary>
    /// <param name="times">How often it was pressed since the last poll, including a press that still lasts.</param>
    public void Set(TButton button, bool down, int times)
    {
        var wasDown = isDown[Index(button)];
        for (var quick = down && !wasDown ? times - 1 : times; quick > 0; quick--)
        {
            Set(button, !wasDown);
            Set(button, wasDown);
        }

        Set(button, down);
    }

    public void Press(TButton button) => Set(button, true);

    public void Release(TButton button) => Set(button, false);

    public void ReleaseAll() => Array.Clear(isDown);

    internal void Advance(float seconds)
    {
        IsAnyHeld = IsAnyPressed = false;
        for (var i = 0; i < states.Length; i++)
        {
            var old = states[i];
            var held = old.IsHeld ? isDown[i] && presses[i] == 0 : isDown[i] || presses[i] > 0;
            if (held && !old.IsHeld && presses[i] > 0)
                presses[i]--;

            if (!held && !old.IsHeld && !old.WasHeld)
                continue;

            // A press that was taken is hidden from the others, so its release is too.
            states[i] = isTaken[i] && !held ? default : new(held, old.IsHeld, held && old.IsHeld ? old.SecondsHeld + seconds : 0);
            isTaken[i] &= held;
            IsAnyHeld |= held;
            IsAnyPressed |= states[i].IsPressed;
        }
    }

    private static int Index(TButton button) => Unsafe.BitCast<TButton, int>(button);
}
