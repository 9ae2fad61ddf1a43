using Borvane.Engine;
using Raylib_cs;

namespace Borvane.Tests.Pictures;

/// <summary>Parts of many pictures side by side in one, to be compared at a glance.</summary>
public sealed class PictureSheet(int columns, int rows, int size) : IDisposable
{
    private Image sheet = Raylib.GenImageColor(columns * size, rows * size, Raylib_cs.Color.Black);
    private int count;

    /// <summary>Adds what lies around a place of a picture that was taken, counted from the lower left.</summary>
    public void Add(string name, Vector2 middle)
    {
        var picture = Raylib.LoadImage(TestWindow.PathOf(name));
        var half = size / 2f;
        var place = new Rectangle(count % columns * size, count / columns * size, size, size);
        Raylib.ImageDraw(ref sheet, picture, new(middle.X - half, picture.Height - middle.Y - half, size, size), place, Raylib_cs.Color.White);
        Raylib.UnloadImage(picture);
        File.Delete(TestWindow.PathOf(name));
        count++;
    }

    public void Save(string name) => Raylib.ExportImage(sheet, TestWindow.PathOf(name));

    public void Dispose() => Raylib.UnloadImage(sheet);
}
