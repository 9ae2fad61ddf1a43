using Borvane.Engine;

namespace Borvane.Desktop.Drawing;

/// <summary>Draws names and bars above their objects, and the items of the screen.</summary>
internal static class Labels
{
    public static void Draw(ViewList view, Canvas canvas, Portraits portraits)
    {
        var scale = view.Screen.Scale;
        if (view.MainCamera is { } camera)
        {
            // Skips the bars of objects that are out of focus: the bars themselves would be sharp.
            foreach (var bar in view.Bars)
            {
                if (IsSharp(bar.Position, camera, view.Screen))
                    Draw(bar, camera, canvas, scale);
            }

            foreach (var text in view.Texts)
            {
                if (IsSharp(text.Position, camera, view.Screen))
                    Draw(text, view.Fonts, camera, canvas, scale);
            }
        }

        foreach (ref readonly var item in view.Screen.Items)
            Draw(item, view.Fonts, canvas, portraits, scale);
    }

    private static bool IsSharp(Vector3 place, Camera camera, ScreenText screen) =>
        Vector3.DistanceSquared(place, camera.Position) < screen.SharpTo * screen.SharpTo;

    private static void Draw(in ScreenItem item, Fonts fonts, Canvas canvas, Portraits portraits, float scale)
    {
        var size = item.Size * scale;
        var low = item.Place * scale - size / 2;
        switch (item.Kind)
        {
            case ScreenItemKind.Box when item.Soft > 0:
                canvas.SoftBox(low, size, item.Corner * scale, item.Color, item.LowColor, item.Soft * scale, item.Turn);
                break;
            case ScreenItemKind.Box:
                canvas.Box(low, size, item.Corner * scale, item.Color, item.Rim, item.RimWidth * scale, item.Turn, item.LowColor);
                break;
            case ScreenItemKind.Text:
                canvas.Text(fonts.Of(item.Size.Y, item.Face), item.Text, item.Place * scale, size.Y, item.Color, item.Align, item.RimWidth * scale, item.Turn);
                break;
            case ScreenItemKind.Picture when item.Picture is Texture picture:
                canvas.Picture(picture, low, size, item.Corner * scale, item.Color, item.Grey, item.Turn);
                break;
            case ScreenItemKind.Picture when item.Picture is ModelPicture model && portraits.Find(model) is { } portrait:
                canvas.Picture(portrait, low, size, item.Corner * scale, item.Color, item.Grey, item.Turn);
                break;
            case ScreenItemKind.Arc:
                canvas.Arc(item.Place * scale, size.X / 2, item.Thickness * scale, item.From - item.Turn, item.Sweep, item.Color);
                break;
            case ScreenItemKind.Clip:
                canvas.Clip(low, size);
                break;
        }
    }

    private static void Draw(WorldBar bar, Camera camera, Canvas canvas, float scale)
    {
        var place = camera.WorldToScreen(bar.Position + bar.Offset);
        if (place.Z <= 0 || !camera.Sees(bar.Object.Layer))
            return;

        var size = bar.Size * scale;
        var low = new Vector2(MathF.Round(place.X - size.X / 2), MathF.Round(place.Y + bar.Lift * scale));
        var corner = size.Y * 0.35f;
        var rim = MathF.Max(1, MathF.Round(1.5f * scale));
        canvas.Box(low - new Vector2(rim), size + new Vector2(rim * 2), corner + rim, bar.Back);
        var filled = size.X * Math.Clamp(bar.Filled, 0, 1);
        if (bar.Lost > bar.Filled)
            canvas.Box(low, new(size.X * Math.Clamp(bar.Lost, 0, 1), size.Y), corner, Color.White.WithOpacity(0.85f));

        if (filled >= 1)
        {
            canvas.Box(low, new(filled, size.Y), corner, bar.Color.Shade(0.82f));
            canvas.Box(low + new Vector2(0, size.Y * 0.42f), new(filled, size.Y * 0.58f), corner, bar.Color.Shade(1.08f));
        }

        for (var part = 1; part < bar.Parts; part++)
            canvas.Box(low + new Vector2(size.X * part / bar.Parts - 0.5f, 0), new(1, size.Y), 0, bar.Back);
    }

    private static void Draw(WorldText text, Fonts fonts, Camera camera, Canvas canvas, float scale)
    {
        var place = camera.WorldToScreen(text.Position + text.Offset);
        if (place.Z > 0 && text.Text.Length > 0 && camera.Sees(text.Object.Layer))
            canvas.Text(fonts.Text, text.Text, new(place.X, place.Y + text.Lift * scale), text.Size * scale, text.Color, TextAlign.Center, 1.5f * scale);
    }
}
