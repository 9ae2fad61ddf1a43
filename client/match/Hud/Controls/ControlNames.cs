using Borvane.Game.Character;

namespace Borvane.Client.Match.Hud;

/// <summary>Gives the name of the key or button for an action, on the device that the player used last.</summary>
public sealed class ControlNames(World world)
{
    private readonly InputBindings bindings = world.Assets.Get<InputBindings>("controls");
    private readonly ActionMap<InputAction> controls = ServiceLocator.Resolve<ActionMap<InputAction>>();
    private readonly Dictionary<(InputAction, float Way, bool OnGamepad), string> names = [];

    public string this[InputAction action, float way = 1]
    {
        get
        {
            var onGamepad = controls.LastActive.Value == InputDevice.Gamepad;
            if (!names.TryGetValue((action, way, onGamepad), out var name))
                names[(action, way, onGamepad)] = name = (onGamepad ? FindOnGamepad(action) : FindOnDesk(action, way)) ?? "-";

            return name;
        }
    }

    private string? FindOnDesk(InputAction action, float way)
    {
        foreach (var binding in bindings.Keyboard)
        {
            if (binding.Action == action && binding.Scale == way)
                return NameOf(binding.Control);
        }

        var click = Array.Find(bindings.Mouse, binding => binding.Action == action);
        return click is null ? null : world.Translations[click.Control == MouseControl.Right ? "ui_controls_right_click" : "ui_controls_click"];
    }

    private string? FindOnGamepad(InputAction action) =>
        Array.Find(bindings.Gamepad, binding => binding.Action == action) is { } button ? NameOf(button.Control)
        : Array.Find(bindings.Sticks, binding => binding.Action == action) is { } stick ? NameOf(stick.Control)
        : null;

    private static string NameOf(Key key) => key is >= Key.D0 and <= Key.D9 ? $"{key - Key.D0}" : $"{key}";

    /// <summary>As they are printed on most gamepads.</summary>
    private static string NameOf(GamepadButton button) => button switch
    {
        GamepadButton.North => "Y",
        GamepadButton.East => "B",
        GamepadButton.South => "A",
        GamepadButton.West => "X",
        GamepadButton.LeftShoulder => "LB",
        GamepadButton.LeftTrigger => "LT",
        GamepadButton.RightShoulder => "RB",
        GamepadButton.RightTrigger => "RT",
        GamepadButton.Left => "<",
        GamepadButton.Right => ">",
        _ => $"{button}",
    };

    private static string NameOf(GamepadAxis axis) => axis is GamepadAxis.LeftX or GamepadAxis.LeftY ? "L" : "R";
}
