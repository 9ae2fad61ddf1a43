using Borvane.Client.Match.Hud;

namespace Borvane.Client.Flow;

/// <summary>
/// Keeps the game quick: a computer that takes too long for its pictures gets plainer ones, and the player is told. From then
/// on, or by his own choice, F10 goes from one quality to the next.
/// </summary>
public sealed class PictureQuality : Component
{
    private const string StoredKey = "QualitySettingsKey";

    /// <summary>Seconds for a picture: above the first the game stutters, above the second one step down is not enough.</summary>
    private const float Slow = 1 / 24f, VerySlow = 1 / 14f;

    /// <summary>So many in a row, or it was only a moment's work: a map that loads, another program that starts.</summary>
    private const int SlowPictures = 12;

    private const float SecondsToRead = 6;

    private static readonly string[] Names =
        ["ui_settings_quality_low", "ui_settings_quality_medium", "ui_settings_quality_high", "ui_settings_quality_ultra"];

    private int slowPictures;
    private bool isChosen;
    private string notice = "";
    private float noticeLeft;

    private ViewList View => World.View;

    protected override void Created() => View.Quality = World.Settings.GetInt(StoredKey, View.Quality);

    protected override void Update()
    {
        if (World.Input.Keyboard.IsPressed(Key.F10))
        {
            isChosen = true;
            Change((View.Quality + 1) % Names.Length);
        }

        var seconds = World.Clock.Delta;
        // Systems slow down what nobody looks at.
        slowPictures = seconds > Slow && World.Input.HasFocus ? slowPictures + 1 : 0;
        if (slowPictures >= SlowPictures && !isChosen && View.Quality > 0)
            Change(View.Quality - (seconds > VerySlow ? 2 : 1), $". {World.Translations["ui_settings_quality_lowered"]}");

        noticeLeft -= seconds;
        if (noticeLeft > 0)
            Banner.Show(View.Screen, View.Screen.Size.Y - 188, (notice, 18, Color.White));
    }

    private void Change(int quality, string why = "")
    {
        View.Quality = quality;
        World.Settings.Set(StoredKey, View.Quality);
        World.Settings.Save();
        slowPictures = 0;
        noticeLeft = SecondsToRead;
        notice = $"{World.Translations["ui_settings_label_quality"]}: {World.Translations[Names[View.Quality]]}{why}";
        Log.Info(notice, this);
    }
}
