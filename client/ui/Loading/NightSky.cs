using Borvane.Client.Ui.Look;

namespace Borvane.Client.Ui;

/// <summary>An evening sky, for screens that are shown before the village is loaded.</summary>
public sealed class NightSky : Widget
{
    public static void Draw(ScreenText screen, in Area area) =>
        screen.Box(area.Middle, area.Size, 0, Color.Hex(0x3D5590), lowColor: Palette.Ink);

    protected override void Draw(ScreenText screen) => Draw(screen, Area);
}
