namespace Borvane.Client.Ui;

/// <summary>Shows the frame rate, to help find what is slow.</summary>
public sealed class FpsCounter : Component
{
    private readonly Queue<double> movingFrameTimes = new();
    private double movingSum;
    private double instantSum;
    private int instantCount;
    private float timeLeft;

    public enum Modes
    {
        Instant = 0,
        MovingAverage = 1,
        InstantAndMovingAverage = 2,
    }

    public required Label Text { get; init; }

    public Modes DisplayMode { get; init; }

    /// <summary>Seconds between two updates of the text.</summary>
    public float DisplayInterval { get; init; } = 0.3f;

    public int RollingAverageFrameCount { get; init; } = 300;

    protected override void Started() => timeLeft = DisplayInterval;

    protected override void Update()
    {
        var seconds = World.Clock.Delta;
        if (movingFrameTimes.Count > RollingAverageFrameCount)
            movingSum -= movingFrameTimes.Dequeue();

        movingFrameTimes.Enqueue(seconds);
        movingSum += seconds;
        instantSum += seconds;
        instantCount++;
        timeLeft -= seconds;
        if (timeLeft > 0)
            return;

        timeLeft += DisplayInterval;
        var instant = Rate(instantCount, instantSum);
        var average = Rate(movingFrameTimes.Count, movingSum);
        Text.Text = DisplayMode switch
        {
            Modes.Instant => $"FPS: {instant}",
            Modes.MovingAverage => $"FPS: {average}(avg)",
            _ => $"FPS: {instant} / {average}(avg)",
        };
        instantSum = 0;
        instantCount = 0;
    }

    private static int Rate(int frames, double seconds) => seconds > 0 ? (int)(frames / seconds) : 0;
}
