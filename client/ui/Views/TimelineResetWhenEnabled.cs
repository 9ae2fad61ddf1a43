namespace Borvane.Client.Ui;

/// <summary>Shows the first moment of a timeline whenever its object is switched on.</summary>
public sealed class TimelineResetWhenEnabled : Component
{
    public required Director TimelineDirector { get; init; }

    public required Timeline TimelineAsset { get; init; }

    protected override void Enabled()
    {
        TimelineDirector.Timeline = TimelineAsset;
        TimelineDirector.Time = TimelineDirector.InitialTime;
        TimelineDirector.Evaluate();
    }
}
