namespace Borvane.Client.Flow;

/// <summary>
/// Lowers the graphics quality when frames take too long, and tells the player. A quality that the player has chosen is kept. F10
/// switches to the next one.
/// </summary>
public sealed class PictureQuality : Component
{
    /// <summary>Seconds for a frame. Above Slow the game stutters; above VerySlow the quality is lowered by two steps.</summary>
    private const float Slow = 1 / 24f, VerySlow = 1 / 14f;

    /// <summary>The slow frames in a row that lower the quality. Fewer may come from a loading map or another program.</summary>
    private const int SlowPictures = 12;

    private const float SecondsToRead = 6;

    private int slowPictures;
    private string notice = "";
    private float noticeLeft;

    private QualitySettingsService settings = null!;

    private QualityLevel Present => settings.CurrentQualityLevel.Value;

    protected override void Created()
    {
        settings = QualitySettingsService.Instance;

        // Drawn over all screens. The text is just small enough for the empty edge above their content.
        World.Drawing.Listen(this, _ =>
        {
            if (noticeLeft > 0)
                Banner.Show(World.View.Screen, World.View.Screen.Size.Y, (notice, 14, Color.White));
        });
    }

    protected override void Update()
    {
        if (World.Input.Keyboard.IsPressed(Key.F10))
        {
            settings.SetQualityLevel(Present == QualityLevel.Ultra ? QualityLevel.Low : Present + 1);
            Tell();
        }

        var seconds = World.Clock.Delta;
        // Systems slow down programs in the background.
        slowPictures = seconds > Slow && World.Input.HasFocus ? slowPictures + 1 : 0;
        if (slowPictures >= SlowPictures && !settings.IsChosen && Present > QualityLevel.Low)
        {
            settings.LowerQualityLevel((QualityLevel)Math.Max(0, (int)Present - (seconds > VerySlow ? 2 : 1)));
            Tell($". {World.Translations["ui_settings_quality_lowered"]}");
        }

        noticeLeft -= seconds;
    }

    private void Tell(string why = "")
    {
        slowPictures = 0;
        noticeLeft = SecondsToRead;
        notice = $"{World.Translations["ui_settings_label_quality"]}: {World.Translations[QualitySettingsService.NameOf(Present)]}{why}";
        Log.Info(notice, this);
    }
}
