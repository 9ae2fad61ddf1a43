using Borvane.Client.Match.Touch;
using Borvane.Client.Ui.Look;
using Borvane.Game.Character;

namespace Borvane.Client.Match.Hud;

/// <summary>Builds the touch controls: the stick for running at the left, everything else around the right thumb.</summary>
internal static class TouchOverlay
{
    public static void AddTo(Widget screen)
    {
        var place = screen.AddLayer("touch controls");
        var controls = place.AddLayer("controls");
        place.Object.Add(new TouchControlsViewModelProvider());
        place.Object.Add(new TouchControlsView { ControlsRoot = controls.Object });

        Add(controls, Icons.DirectionsRun, At.BottomLeft, new(170, 250), 75, (OnScreenAxis.Left_Horizontal, OnScreenAxis.Left_Vertical));
        AddAbility(controls, Icons.MyLocation, new(-150, 250), 62, TouchControlAbilityType.WeaponAbility);
        AddAbility(controls, Icons.Sprint, new(-290, 210), 44, TouchControlAbilityType.HeroAbility);
        AddAbility(controls, Icons.Bomb, new(-270, 330), 44, TouchControlAbilityType.GadgetAbility);
        AddButton(controls, Icons.Refresh, new(-160, 380), OnScreenButton.Reload);
        AddButton(controls, Icons.SwapVert, new(-60, 350), OnScreenButton.Scroll_Weapon);
        var aircraft = AddButton(controls, Icons.Helicopter, new(-60, 440), OnScreenButton.Fire_Power_Up);
        controls.Add(new KillStreakTouchView
        {
            Root = aircraft.Object,
            Width = aircraft.Width,
            Height = aircraft.Height,
            Anchor = aircraft.Anchor,
            Pivot = aircraft.Pivot,
            Offset = aircraft.Offset,
        });
    }

    private static void AddAbility(Widget into, string icon, Vector2 offset, float radius, TouchControlAbilityType type) =>
        Add(into, icon, At.BottomRight, offset, radius, (OnScreenAxis.Right_Horizontal, OnScreenAxis.Right_Vertical))
            .Object.Add(new TouchControlAbilityHandler { AbilityType = type });

    private static TouchButton AddButton(Widget into, string icon, Vector2 offset, OnScreenButton type)
    {
        var button = Add(into, icon, At.BottomRight, offset, 34, null);
        button.Object.Add(new TouchControlButtonHandler { ButtonType = type });
        return button;
    }

    private static TouchButton Add(Widget into, string icon, Vector2 corner, Vector2 offset, float radius, (OnScreenAxis, OnScreenAxis)? axes)
    {
        var button = new TouchButton { Icon = icon, Width = radius * 2, Height = radius * 2, Anchor = corner, Pivot = At.Middle, Offset = offset };
        var place = into.Object.AddChild("touch button");
        button.Control = place.Add(new TouchControl { Radius = radius, Axes = axes });
        return place.Add(button);
    }
}

/// <summary>Draws a touch control. Its knob follows the finger.</summary>
public sealed class TouchButton : Widget
{
    public required string Icon { get; init; }

    public TouchControl Control { get; set; } = null!;

    protected override void LateUpdate() => Control.Place = Area.Middle;

    protected override void Draw(ScreenText screen)
    {
        var size = Area.Size.Y;
        var isPressed = Control.State.Value == InteractionState.Pressed;
        screen.Disc(Area.Middle, size, Palette.Ink.WithOpacity(0.35f), Color.White.WithOpacity(isPressed ? 0.9f : 0.45f), 3);
        var knob = Area.Middle + Control.Stick.Value * size * 0.3f;
        screen.Disc(knob, size * 0.62f, Palette.Slate.WithOpacity(isPressed ? 0.9f : 0.6f));
        screen.Sign(Icon, knob, size * 0.4f);
    }
}
