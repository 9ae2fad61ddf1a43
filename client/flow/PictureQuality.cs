namespace Borvane.Client.Flow;

/// <summary>
/// Keeps the game quick: a computer that takes too long for its pictures gets plainer ones, and the player is told, unless he has
/// chosen how fine they are. F10 goes from one quality to the next.
/// </summary>
public sealed class PictureQuality : Component
{
    /// <summary>Seconds for a picture: above the first the game stutters, above the second one step down is not enough.</summary>
    private const float Slow = 1 / 24f, VerySlow = 1 / 14f;

    /// <summary>So many in a row, or it was only a moment's work: a map that loads, another program that starts.</summary>
    private const int SlowPictures = 12;

    private const float SecondsToRead = 6;

    private int slowPictures;
    private string notice = "";
    private float noticeLeft;

    private QualitySettingsService settings = null!;

    private QualityLevel Present => settings.CurrentQualityLevel.Value;

    protected override void Created() => settings = QualitySettingsService.Instance;

    protected override void Update()
    {
        if (World.Input.Keyboard.IsPressed(Key.F10))
        {
            settings.SetQualityLevel(Present == QualityLevel.Ultra ? QualityLevel.Low : Present + 1);
            Tell();
        }

        var seconds = World.Clock.Delta;
        // Systems slow down what nobody looks at.
        slowPictures = seconds > Slow && World.Input.HasFocus ? slowPictures + 1 : 0;
        if (slowPictures >= SlowPictures && !settings.IsChosen && Present > QualityLevel.Low)
        {
            settings.LowerQualityLevel((QualityLevel)Math.Max(0, (int)Present - (seconds > VerySlow ? 2 : 1)));
            Tell($". {World.Translations["ui_settings_quality_lowered"]}");
        }

        noticeLeft -= seconds;
        if (noticeLeft > 0)
            Banner.Show(World.View.Screen, World.View.Screen.Size.Y - 188, (notice, 18, Color.White));
    }

    private void Tell(string why = "")
    {
        slowPictures = 0;
        noticeLeft = SecondsToRead;
        notice = $"{World.Translations["ui_settings_label_quality"]}: {World.Translations[QualitySettingsService.NameOf(Present)]}{why}";
        Log.Info(notice, this);
    }
}
