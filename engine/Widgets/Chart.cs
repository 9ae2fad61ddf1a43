using System.Globalization;

namespace Borvane.Engine;

/// <summary>Values over time. A value without a time is shown in the middle.</summary>
public sealed record ChartSeries(string Name, IReadOnlyList<DateTime> Times, IReadOnlyList<float> Values);

/// <summary>A line chart of a value over time. Changes are shown only after <see cref="Redraw"/>.</summary>
public sealed class Chart : Widget
{
    private const float LetterSize = 14;
    private const float LeftRoom = 46;
    private const float RightRoom = 24;
    private const float LowRoom = 30;

    private readonly List<(float Part, string Text)> valueMarks = [];
    private readonly List<(float Part, string Text)> timeMarks = [];
    private readonly List<Vector2> line = [];

    public List<ChartSeries> Series { get; set; } = [];

    /// <summary>
    /// The time is divided into about <see cref="Divisions"/> parts, and there is a label after every <see cref="Interval"/> of
    /// them.
    /// </summary>
    public int Divisions { get; set; } = 12;

    /// <inheritdoc cref="Divisions"/>
    public int Interval { get; set; } = 2;

    public string LabelFormat { get; set; } = "g";

    public Color LineColor { get; set; } = Color.White;

    /// <summary>The colour of the line's outline, which makes it stand out.</summary>
    public Color EdgeColor { get; set; } = Color.Black;

    public Color LetterColor { get; set; } = Color.White;

    public void Clear()
    {
        Series.Clear();
        Redraw();
    }

    /// <summary>Updates the chart with the current contents of <see cref="Series"/>.</summary>
    public void Redraw()
    {
        valueMarks.Clear();
        timeMarks.Clear();
        line.Clear();
        if (Series.Count == 0 || Series[0].Values.Count == 0)
            return;

        var (times, values) = (Series[0].Times, Series[0].Values);
        var (low, high) = MarkValues(values.Min(), values.Max());
        if (times.Count > 0)
            MarkTimes(times[0], times[^1]);

        for (var i = 0; i < values.Count; i++)
            line.Add(new(PartOf(times, i), (values[i] - low) / (high - low)));
    }

    protected override void Draw(ScreenText screen)
    {
        var plot = new Area(
            Area.Low + Padding.Low + new Vector2(LeftRoom, LowRoom),
            Area.Size - Padding.Sum - new Vector2(LeftRoom + RightRoom, LowRoom + LetterSize));
        if (plot.Size.X <= 0 || plot.Size.Y <= 0)
            return;

        foreach (var (part, text) in valueMarks)
        {
            var y = plot.Low.Y + plot.Size.Y * part;
            screen.Box(new(plot.Middle.X, y), new(plot.Size.X, 1.5f), 0, LetterColor.WithOpacity(0.4f));
            Write(screen, text, new(plot.Low.X - 12, y), TextAlign.Right);
        }

        var free = float.NegativeInfinity;
        foreach (var (part, text) in timeMarks)
        {
            var half = screen.Measure(text, LetterSize) / 2;
            var x = Math.Clamp(plot.Low.X + plot.Size.X * part, Area.Low.X + half, Area.High.X - half);
            if (x - half < free)
                continue;

            free = x + half + LetterSize;
            Write(screen, text, new(x, plot.Low.Y - LowRoom * 0.7f), TextAlign.Center);
        }

        Fill(screen, plot);
        Trace(screen, plot, 8, EdgeColor);
        Trace(screen, plot, 4, LineColor);
        if (line.Count > 0)
            screen.Box(Place(plot, line.Count - 1), new(20), 10, Color.White, EdgeColor, 4);
    }

    private static float PartOf(IReadOnlyList<DateTime> times, int index)
    {
        if (index >= times.Count || times[^1] <= times[0])
            return 0.5f;

        return (float)((times[index] - times[0]) / (times[^1] - times[0]));
    }

    /// <summary>Places the horizontal lines at round numbers, with some room above and below the values.</summary>
    private (float Low, float High) MarkValues(float least, float most)
    {
        const int lines = 4;
        var step = MathF.Max(most - least, 1) / (lines - 1);
        var unit = MathF.Pow(10, MathF.Floor(MathF.Log10(step)));
        step = unit * (step / unit) switch
        {
            <= 1 => 1,
            <= 2 => 2,
            <= 5 => 5,
            _ => 10,
        };
        var low = MathF.Max(MathF.Min(0, least), MathF.Floor(least / step - 0.5f) * step);
        var high = MathF.Max(low + step, MathF.Ceiling(most / step + 0.01f) * step);
        for (var value = low; value <= high + step / 2; value += step)
            valueMarks.Add(((value - low) / (high - low), value.ToString("0.##", CultureInfo.InvariantCulture)));

        return (low, high);
    }

    /// <summary>Places the time labels at intervals of whole hours or days, counted from the first time.</summary>
    private void MarkTimes(DateTime from, DateTime to)
    {
        if (to <= from)
        {
            timeMarks.Add((0.5f, Format(from)));
            return;
        }

        var unit = TimeSpan.FromHours(to - from > TimeSpan.FromDays(2) ? 24 : 1);
        var units = Math.Max(1, Math.Round((to - from) / unit / Math.Max(1, Divisions)));
        for (var time = from; time <= to; time += unit * units * Math.Max(1, Interval))
            timeMarks.Add(((float)((time - from) / (to - from)), Format(time)));
    }

    private string Format(DateTime time) => time.ToString(LabelFormat, CultureInfo.InvariantCulture);

    private Vector2 Place(in Area plot, int index) => plot.Low + plot.Size * line[index];

    private void Write(ScreenText screen, string text, Vector2 place, TextAlign align) => screen.Add(
        new(ScreenItemKind.Text, place - new Vector2(0, LetterSize * 0.35f), new(LetterSize)) { Text = text, Color = LetterColor, Align = align });

    private void Trace(ScreenText screen, in Area plot, float width, Color color)
    {
        for (var i = 1; i < line.Count; i++)
        {
            var (from, to) = (Place(plot, i - 1), Place(plot, i));
            var way = to - from;
            screen.Box((from + to) / 2, new(way.Length() + width, width), width / 2, color, turn: float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)));
        }
    }

    /// <summary>
    /// Fills the area below the line with strips. They begin and end at whole pixels, because their seams would be visible
    /// otherwise.
    /// </summary>
    private void Fill(ScreenText screen, in Area plot)
    {
        const int strip = 2;
        for (var i = 1; i < line.Count; i++)
        {
            var (from, to) = (Place(plot, i - 1) * screen.Scale, Place(plot, i) * screen.Scale);
            var end = MathF.Round(to.X);
            for (var x = MathF.Round(from.X); x < end; x += strip)
            {
                var width = MathF.Min(strip, end - x);
                var top = float.Lerp(from.Y, to.Y, (x + width / 2 - from.X) / (to.X - from.X)) / screen.Scale;
                var height = top - plot.Low.Y;
                if (height <= 0)
                    continue;

                // Strips are equally bright at equal heights, or they would be visible where the line is steep.
                var high = LineColor.WithOpacity(0.05f + 0.4f * height / plot.Size.Y);
                var middle = new Vector2((x + width / 2) / screen.Scale, plot.Low.Y + height / 2);
                screen.Box(middle, new(width / screen.Scale, height), 0, high, lowColor: LineColor.WithOpacity(0.05f));
            }
        }
    }
}
