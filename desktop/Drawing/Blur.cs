using Borvane.Desktop.Graphics;

namespace Borvane.Desktop.Drawing;

/// <summary>Blurs a picture into a smaller one, first horizontally, then vertically.</summary>
internal sealed class Blur(Screen screen) : IDisposable
{
    private readonly ShaderProgram program = new("screen.vertex", "blur.fragment");

    /// <param name="reach">The distance between two samples, in pixels of the target.</param>
    /// <param name="threshold">Ignores light below this value.</param>
    public void Draw(uint source, RenderTarget across, RenderTarget target, float reach, float threshold = 0)
    {
        Smear(source, across, new(reach / target.Width, 0), threshold);
        Smear(across.Color, target, new(0, reach / target.Height), 0);
    }

    public void Dispose() => program.Dispose();

    private void Smear(uint source, RenderTarget target, Vector2 stride, float threshold)
    {
        target.Begin();
        program.Use();
        program.SetTexture("source", 0, source);
        program.Set("stride", stride);
        program.Set("threshold", threshold);
        screen.Cover();
    }
}
