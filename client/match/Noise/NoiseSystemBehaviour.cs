using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Noise;

/// <summary>Puts the markers of the noise system at the edge of the screen.</summary>
public sealed class NoiseSystemBehaviour : Component
{
    private readonly Stack<NoiseIndicator> idle = new();
    private readonly HashSet<INoiseIndicator> indicatorInstances = [];

    public required NoiseEvent NoiseEvent { get; init; }

    public NoiseSystem NoiseSystem { get; private set; } = null!;

    /// <summary>Writes the distance of the shot beside each marker.</summary>
    public bool ShowDebugRange { get; set; }

    public INoiseIndicator GetIndicator()
    {
        if (!idle.TryPop(out var indicator))
            indicator = Object.AddChild("noise").Add(new NoiseIndicator());

        indicatorInstances.Add(indicator);
        return indicator;
    }

    public void ReturnIndicator(INoiseIndicator indicator)
    {
        if (!indicatorInstances.Remove(indicator))
            return;

        var returned = (NoiseIndicator)indicator;
        returned.Hide();
        idle.Push(returned);
    }

    /// <summary>Returns the marker's place on the edge; false for a shooter on the screen.</summary>
    public bool CanShowIndicatorOnScreen(NoiseEventContext context, out Vector2 viewportPoint)
    {
        viewportPoint = default;
        return World.View.MainCamera is { } camera && ScreenEdge.TryGetViewportPositionAtEdge(camera, context.SourcePosition, out viewportPoint);
    }

    public void ShowIndicator(INoiseIndicator indicator, Vector2 viewportPoint, NoiseEventContext context, Vector3 offset) =>
        indicator.Show(context, AngleTo(viewportPoint), viewportPoint, offset, ShowDebugRange);

    public void UpdateIndicator(INoiseIndicator indicator, float deltaTime, Vector2 viewportPoint, Vector3 offset) =>
        indicator.UpdateIndicator(deltaTime, AngleTo(viewportPoint), viewportPoint, offset);

    public bool ShouldNoiseSystemUpdate() =>
        ServiceLocator.TryResolve<PlayerManager>(out var players) && players.PlayerEntity.Value is not null;

    protected override void Created()
    {
        NoiseSystem = new(NoiseEvent, this);
        ServiceLocator.Register(this);
    }

    protected override void Destroyed()
    {
        ServiceLocator.Unregister<NoiseSystemBehaviour>();
        NoiseSystem.Dispose();
    }

    /// <summary>Degrees from straight up, anticlockwise.</summary>
    private static float AngleTo(Vector2 viewportPoint)
    {
        var way = viewportPoint - ScreenEdge.Middle;
        return float.RadiansToDegrees(MathF.Atan2(-way.X, way.Y));
    }
}
