namespace Borvane.Client.Flow;

/// <summary>A sentence in the middle of the picture that says what went wrong, and a key that tries again.</summary>
public sealed class RetryNotice : Component
{
    /// <summary>None while all goes well.</summary>
    public string? Text { get; set; }

    /// <summary>The player wants to try again.</summary>
    public event Action? Retried;

    protected override void Update()
    {
        if (Text is not { } text)
            return;

        var (screen, words) = (World.View.Screen, World.Translations);
        var middle = screen.Size / 2;
        screen.Blur();
        screen.Write(text, middle, 28, align: TextAlign.Center);
        screen.Write($"{words["btn_retry"]}: Enter", middle - new Vector2(0, 44), align: TextAlign.Center);
        if (!World.Input.Keyboard.IsPressed(Key.Enter))
            return;

        Text = null;
        Retried?.Invoke();
    }
}
