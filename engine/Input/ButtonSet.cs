using System.Runtime.CompilerServices;

namespace Borvane.Engine;

/// <summary>What a button does in this frame.</summary>
public readonly record struct ButtonState(bool IsHeld, bool WasHeld, float SecondsHeld)
{
    public bool IsPressed => IsHeld && !WasHeld;

    public bool IsReleased => WasHeld && !IsHeld;
}

/// <summary>The buttons of one device. What is pressed and let go between two frames still counts as pressed for one.</summary>
public sealed class ButtonSet<TButton>(int count)
    where TButton : unmanaged, Enum
{
    private readonly ButtonState[] states = new ButtonState[count];
    private readonly bool[] isDown = new bool[count];
    private readonly bool[] wasTouched = new bool[count];

    public ButtonState this[TButton button] => states[Index(button)];

    public bool IsAnyHeld { get; private set; }

    public bool IsAnyPressed { get; private set; }

    public bool IsHeld(TButton button) => this[button].IsHeld;

    public bool IsPressed(TButton button) => this[button].IsPressed;

    public bool IsReleased(TButton button) => this[button].IsReleased;

    /// <summary>Shows in the next frame.</summary>
    public void Set(TButton button, bool down)
    {
        isDown[Index(button)] = down;
        wasTouched[Index(button)] |= down;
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
            var held = isDown[i] || wasTouched[i] && !old.IsHeld;
            wasTouched[i] = false;
            if (!held && !old.IsHeld && !old.WasHeld)
                continue;

            states[i] = new(held, old.IsHeld, held && old.IsHeld ? old.SecondsHeld + seconds : 0);
            IsAnyHeld |= held;
            IsAnyPressed |= states[i].IsPressed;
        }
    }

    private static int Index(TButton button) => Unsafe.BitCast<TButton, int>(button);
}
