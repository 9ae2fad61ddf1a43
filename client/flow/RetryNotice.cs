namespace Borvane.Client.Flow;

/// <summary>A sentence in the middle of the picture that says what went wrong, and a key that tries again.</summary>
public sealed class RetryNotice : Component
{
    private const float DesignHeight = 720;

    /// <summary>None while all goes well.</summary>
    public string? Text { get; set; }

    /// <summary>The player wants to try again.</summary>
    public event Action? Retried;

    protected override void Update()
    {
        if (Text is not { } text)
            return;

        var (view, words) = (World.View, World.Translations);
        var middle = new Vector2(view.ScreenSize.X / view.ScreenSize.Y, 1) * DesignHeight / 2;
        view.Screen.Write(text, middle, 24, align: TextAlign.Center);
        view.Screen.Write($"{words["btn_retry"]}: Enter", middle - new Vector2(0, 40), align: TextAlign.Center);
        if (!World.Input.Keyboard.IsPressed(Key.Enter))
            return;

        Text = null;
        Retried?.Invoke();
    }
}
