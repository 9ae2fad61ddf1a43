using Borvane.Client.Ui.Look;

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

    private static readonly Plate Back = new() { Color = Palette.Ink.WithOpacity(0.7f), Corner = 8 };

    private int slowPictures;
    private float noticeLeft;
    private ScreenRoot screen = null!;
    private Label notice = null!;
    private QualitySettingsService settings = null!;

    private QualityLevel Present => settings.CurrentQualityLevel.Value;

    protected override void Created()
    {
        settings = QualitySettingsService.Instance;

        // Shown over all screens. The text is just small enough for the empty edge above their content.
        screen = Object.AddChild("notice").Add(new ScreenRoot { Order = int.MaxValue, HasSelection = false });
        var plate = screen.Add(new Stack { Height = 20, Padding = new(12, 0), Anchor = At.Top, Skin = Back });
        notice = plate.AddLabel(TextStyle.Small with { Size = 14 });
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
        screen.Object.IsActive = noticeLeft > 0;
    }

    private void Tell(string why = "")
    {
        slowPictures = 0;
        noticeLeft = SecondsToRead;
        var texts = World.Translations;
        notice.Text = $"{texts["ui_settings_label_quality"]}: {texts[QualitySettingsService.NameOf(Present)]}{why}";
        Log.Info(notice.Text, this);
    }
}
