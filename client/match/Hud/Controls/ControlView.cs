using Borvane.Client.Ui.Look;
using Borvane.Game.Character;

namespace Borvane.Client.Match.Hud;

/// <summary>Shows the key, mouse button or gamepad button for an action, on the device that the player used last.</summary>
public sealed class ControlView : Widget
{
    private const float LetterSize = 15;
    private const float KeyHeight = 24;

    private ControlNames names = null!;
    private ActionMap<InputAction> controls = null!;
    private InputModel input = null!;
    private MouseUiData? mouse;

    public ControlView() => Height = KeyHeight;

    public required InputAction Action { get; init; }

    /// <summary>For an action with an axis: the direction of the key, 1 or -1.</summary>
    public float Way { get; init; } = 1;

    private bool IsOnGamepad => controls.LastActive.Value == InputDevice.Gamepad;

    /// <summary>Whether the player uses the touch controls, which have their own buttons.</summary>
    private bool IsTouched => !IsOnGamepad && !input.IsMouseFiringEnabled.Value;

    private bool IsOnMouse => mouse is not null && !IsOnGamepad;

    protected override void Created()
    {
        names = new(World);
        controls = ServiceLocator.Resolve<ActionMap<InputAction>>();
        input = ServiceLocator.Resolve<InputModel>();
    }

    protected override void Started() => mouse = ServiceLocator.Resolve<UIAssetFinder>().GetMouseUiData(Action);

    protected override float Want(int axis) => axis == 1 ? KeyHeight
        : IsTouched ? 0
        : IsOnMouse ? 20
        : MathF.Max(KeyHeight, World.View.Screen.Measure(names[Action, Way], LetterSize, TextFace.Text) + 14);

    protected override void Draw(ScreenText screen)
    {
        if (IsTouched)
            return;

        if (IsOnMouse)
        {
            DrawMouse(screen, Area.Middle, mouse!.Icon);
            return;
        }

        (IsOnGamepad ? KeySkin.Round : KeySkin.Key).Draw(this, screen);
        screen.Add(new(ScreenItemKind.Text, Area.Middle - new Vector2(0, LetterSize * 0.35f), new(LetterSize))
        {
            Text = names[Action, Way], Color = Color.White, Align = TextAlign.Center, Face = TextFace.Text,
        });
    }

    /// <summary>Draws a mouse from above, with one button lit.</summary>
    private static void DrawMouse(ScreenText screen, Vector2 place, MouseButton lit)
    {
        screen.Box(place, new(20, 26), 9, Palette.Ink);
        screen.Box(place - new Vector2(0, 5), new(15, 12), 6, Palette.Soft);
        foreach (var (button, side) in (ReadOnlySpan<(MouseButton, float)>)[(MouseButton.Left, -4), (MouseButton.Right, 4)])
            screen.Box(place + new Vector2(side, 6), new(7, 9), 3, button == lit ? Palette.Honey : Palette.Soft);
    }
}
