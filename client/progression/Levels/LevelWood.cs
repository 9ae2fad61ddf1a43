using Borvane.Client.Ui.Look;

namespace Borvane.Client.Progression;

/// <summary>Draws a step of planks with a tread on top. It is darker until the player has reached its level.</summary>
public sealed class LevelWood : Widget
{
    private const float Tread = 32;
    private const float Overhang = 7;
    private const float Plank = 45;

    public bool IsReached { get; set; }

    protected override void Draw(ScreenText screen)
    {
        // The lower end is below the window.
        var light = IsReached ? 1 : 0.62f;
        var body = new Area(Area.Low - new Vector2(0, 12), Area.Size + new Vector2(3, 12 - Tread / 2));
        screen.Box(body.Middle, body.Size, 0, Color.Hex(0x9A6238).Shade(light), Palette.Ink, 3, lowColor: Color.Hex(0x5F3B24).Shade(light));
        for (var y = Area.High.Y - Tread - Plank; y > Area.Low.Y; y -= Plank)
            screen.Box(new(body.Middle.X, y), new(body.Size.X - 6, 3), 0, Color.Hex(0x2A1A10).WithOpacity(0.4f));

        Stripe(screen, new(body.Low.X + 8, body.Middle.Y), new(10, body.Size.Y - 6), Color.White.WithOpacity(0.07f));
        Stripe(screen, new(body.High.X - 10, body.Middle.Y), new(14, body.Size.Y - 6), Color.Black.WithOpacity(0.13f));
        var tread = new Area(new(Area.Low.X - Overhang, Area.High.Y - Tread), new(Area.Size.X + Overhang + 3, Tread));
        screen.Shade(tread, 9, 5);
        light = IsReached ? 1 : 0.75f;
        screen.Box(tread.Middle, tread.Size, 9, Color.Hex(0xF0BD7D).Shade(light), Palette.Ink, 3, lowColor: Color.Hex(0x9C6332).Shade(light));
    }

    private static void Stripe(ScreenText screen, Vector2 middle, Vector2 size, Color color) => screen.Box(middle, size, 0, color);
}
