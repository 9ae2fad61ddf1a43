namespace Borvane.Engine;

public enum OnScreenButton
{
    Fire_1 = 9,
    Fire_2 = 10,
    Fire_3 = 11,
    Cancel_Fire = 12,
    Fire_Power_Up = 13,
    Reload = 14,
    Scroll_Weapon = 15,
    Aim = 17,
    Aim_Assist = 18,
}

/// <summary>-1 to 1; up and right are positive.</summary>
public enum OnScreenAxis
{
    Left_Horizontal = 0,
    Left_Vertical = 1,
    Right_Horizontal = 6,
    Right_Vertical = 7,
}

/// <summary>
/// A virtual gamepad: what the player touches on the screen sets its buttons and axes, and bindings read them like those of a
/// real one.
/// </summary>
public sealed class OnScreen_Controller
{
    private readonly float[] axes = new float[8];

    public ButtonSet<OnScreenButton> Buttons { get; } = new(19);

    public float this[OnScreenAxis axis]
    {
        get => axes[(int)axis];
        set => axes[(int)axis] = value;
    }
}
