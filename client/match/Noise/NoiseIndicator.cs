using System.Globalization;
using Borvane.Client.Match.Hud;
using Borvane.Client.Ui.Look;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Noise;

/// <summary>
/// A pin at the edge of the screen that points at a shooter outside of it, and sends out a wave with every shot. It is larger and
/// redder for a closer shooter.
/// </summary>
public sealed class NoiseIndicator : Component, INoiseIndicator
{
    private const float Border = 0.001f;

    /// <summary>
    /// The areas of the HUD that the pin keeps out of: messages at the top, the player's state in the lower corners, abilities
    /// between them.
    /// </summary>
    private const float News = 400, NewsHeight = 110, Corners = 360, CornerHeight = 180, Abilities = 380, AbilityHeight = 140;

    private const float DebugRangeOffset = 90;
    private const float SecondsToAppear = 0.12f;
    private const float WaveSeconds = 0.45f;

    private static readonly Color Near = Color.Hex(0xFF3B2B);
    private static readonly Color Far = Color.Hex(0xFFB84D);
    private static readonly Color Dark = new(16, 18, 32);

    private float originalDuration;
    private float duration;
    private float opacity;
    private float arrowAngle;
    private Vector2 place;
    private float distance;
    private bool showDebugRange;

    public float ElapsedTime { get; private set; }

    public bool IsShowing { get; private set; }

    public NoiseEventContext NoiseEventContext { get; private set; }

    public void Show(NoiseEventContext context, float angle, Vector2 viewportPoint, Vector3 offsetFromPlayer, bool showDebugRange)
    {
        NoiseEventContext = context;
        this.showDebugRange = showDebugRange;
        Place(angle, viewportPoint, offsetFromPlayer);
        originalDuration = context.NoiseProfile?.NoiseLevelCurve.Length ?? 0;
        duration = originalDuration * (context.NoiseDurationModifier + 1);
        ElapsedTime = 0;
        opacity = 1;
        IsShowing = true;
        IsEnabled = true;
    }

    public void UpdateIndicator(float deltaTime, float angle, Vector2 viewportPoint, Vector3 offsetFromPlayer)
    {
        ElapsedTime += deltaTime;
        if (ElapsedTime >= duration)
        {
            Hide();
            return;
        }

        Place(angle, viewportPoint, offsetFromPlayer);
        opacity = NoiseEventContext.NoiseProfile!.NoiseLevelCurve.Evaluate(originalDuration * ElapsedTime / duration);
    }

    public void Hide()
    {
        opacity = 0;
        IsShowing = false;
        IsEnabled = false;
    }

    protected override void LateUpdate()
    {
        var closeness = 1 - Math.Clamp(distance / MathF.Max(NoiseEventContext.NoiseRange, 1), 0, 1);
        var color = Color.Lerp(Far, Near, MathF.Sqrt(closeness));

        // The pin appears larger than it stays.
        var size = (34 + 16 * closeness) * (1.5f - 0.5f * Numbers.Soft(Math.Clamp(ElapsedTime / SecondsToAppear, 0, 1)));
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(arrowAngle));
        var outwards = new Vector2(sin, -cos);
        var middle = LeaveReadouts(place - outwards * size);
        DrawWave(middle, size, color);
        DrawPin(middle, outwards, size, color);
        if (showDebugRange)
        {
            var text = string.Create(CultureInfo.InvariantCulture, $" Range:{distance:F}");
            World.View.Screen.Write(text, middle - outwards * DebugRangeOffset, 14, align: TextAlign.Center);
        }
    }

    private void Place(float angle, Vector2 viewportPoint, Vector3 offsetFromPlayer)
    {
        place = viewportPoint * World.View.Screen.Size;
        distance = offsetFromPlayer.Length();
        arrowAngle = viewportPoint.X <= Border ? 270
            : viewportPoint.X >= 1 - Border ? 90
            : viewportPoint.Y >= 1 - Border ? 180
            : viewportPoint.Y <= Border ? 0
            : angle;
    }

    private Vector2 LeaveReadouts(Vector2 middle)
    {
        var screen = World.View.Screen.Size;
        var lowest = middle.X < Corners || middle.X > screen.X - Corners ? CornerHeight
            : MathF.Abs(middle.X - screen.X / 2) < Abilities / 2 ? AbilityHeight
            : 0;
        var highest = screen.Y - (MathF.Abs(middle.X - screen.X / 2) < News / 2 ? NewsHeight : 0);
        return middle with { Y = Math.Clamp(middle.Y, lowest, highest) };
    }

    private void DrawWave(Vector2 middle, float size, Color color)
    {
        var part = ElapsedTime / WaveSeconds;
        if (part >= 1)
            return;

        var reach = size * (1 + 2.6f * (1 - (1 - part) * (1 - part)));
        World.View.Screen.Box(middle, new(reach), reach / 2, Color.Clear, color.WithOpacity(opacity * (1 - part)), 5 * (1 - part) + 1);
    }

    private void DrawPin(Vector2 middle, Vector2 outwards, float size, Color color)
    {
        var screen = World.View.Screen;
        var paint = color.WithOpacity(opacity);
        var dark = Dark.WithOpacity(opacity * 0.9f);
        screen.Box(middle + outwards * size * 0.36f, new(size * 0.62f), 2, paint, turn: arrowAngle + 45);
        screen.Box(middle, new(size), size / 2, dark, paint, 3.5f);
        screen.Sign(Icons.VolumeUp, middle, size * 0.7f, Color.White.WithOpacity(opacity), rim: 0);
    }
}
