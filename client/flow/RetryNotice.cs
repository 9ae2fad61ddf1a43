using Borvane.Client.Match.Readouts;
using Borvane.Game.Character;

namespace Borvane.Client.Flow;

/// <summary>A sentence in the middle of the picture that says what went wrong, and a key or button that tries again.</summary>
public sealed class RetryNotice : Component
{
    private ControlNames? names;
    private bool isAnswered;

    /// <summary>None while all goes well.</summary>
    public string? Text { get; set; }

    /// <summary>The player wants to try again.</summary>
    public event Action? Retried;

    protected override void Created() => World.Input.Offered.Listen(this, _ => Answer());

    protected override void Update()
    {
        if (Text is not { } text)
            return;

        var screen = World.View.Screen;
        var words = World.Translations;
        var middle = screen.Size / 2;
        screen.Blur();
        screen.Write(text, middle, 28, align: TextAlign.Center);

        // What went wrong may be the start itself, before there are controls.
        var hasControls = ServiceLocator.TryResolve<ActionMap<InputAction>>(out var controls);
        var key = hasControls ? (names ??= new(World))[InputAction.UISubmit] : $"{Key.Enter}";
        screen.Write($"{words["btn_retry"]}: {key}", middle - new Vector2(0, 44), align: TextAlign.Center);
        if (!isAnswered)
            return;

        isAnswered = false;
        Text = null;
        Retried?.Invoke();
    }

    private void Answer()
    {
        if (Text is null)
            return;

        ServiceLocator.TryResolve<ActionMap<InputAction>>(out var controls);
        isAnswered = World.Input.Keyboard.IsPressed(Key.Enter) || controls?.Buttons.IsPressed(InputAction.UISubmit) == true;
        World.Input.Keyboard.Take(Key.Enter);
        controls?.Take(InputAction.UISubmit);
    }
}
