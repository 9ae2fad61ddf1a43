using Borvane.Desktop;
using Raylib_cs;

namespace Borvane.Tests.Pictures;

/// <summary>Combines parts of many pictures into one, for easy comparison.</summary>
public sealed class PictureSheet(int columns, int rows, int width, int height) : IDisposable
{
    private Image sheet = Raylib.GenImageColor(columns * width, rows * height, Raylib_cs.Color.Black);
    private int count;

    /// <summary>Takes a picture and adds the part around a position, which is counted from the lower left corner.</summary>
    public void Shoot(GameWindow window, Vector2 middle)
    {
        const string name = "part-of-sheet";
        TestWindow.Shoot(window, name);
        var picture = Raylib.LoadImage(TestWindow.PathOf(name));
        File.Delete(TestWindow.PathOf(name));
        var place = new Rectangle(count % columns * width, count / columns * height, width, height);
        Raylib.ImageDraw(ref sheet, picture, new(middle.X - width / 2f, picture.Height - middle.Y - height / 2f, width, height), place, Raylib_cs.Color.White);
        Raylib.UnloadImage(picture);
        count++;
    }

    public void Save(string name) => Raylib.ExportImage(sheet, TestWindow.PathOf(name));

    public void Dispose() => Raylib.UnloadImage(sheet);
}
