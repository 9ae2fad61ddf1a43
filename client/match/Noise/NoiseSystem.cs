using System.Diagnostics.CodeAnalysis;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Noise;

/// <summary>Listens to every shot of a match, and keeps a marker for each shooter that the player can hear but not see.</summary>
public sealed class NoiseSystem : IDisposable
{
    private readonly Dictionary<int, INoiseIndicator> noiseIndicators = [];
    private readonly List<int> silent = [];
    private readonly NoiseEvent noiseEvent;
    private readonly NoiseSystemBehaviour noiseSystemBehaviour;
    private readonly IDisposable updates;

    public NoiseSystem(NoiseEvent noiseEvent, NoiseSystemBehaviour noiseSystemBehaviour)
    {
        this.noiseEvent = noiseEvent;
        this.noiseSystemBehaviour = noiseSystemBehaviour;
        noiseEvent.OnClientTrigger += HandleNoise;

        // Not the game's updates: they stop at the end of the match, and the markers would stay.
        updates = noiseSystemBehaviour.World.Updates.Listen(noiseSystemBehaviour, UpdateNoise);
    }

    private static PlayerEntity Player => ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Value!;

    public void Dispose()
    {
        noiseEvent.OnClientTrigger -= HandleNoise;
        updates.Dispose();
    }

    public bool TryGetNoiseIndicator(int sourceId, [NotNullWhen(true)] out INoiseIndicator? indicator) => noiseIndicators.TryGetValue(sourceId, out indicator);

    /// <summary>Whether the player is near enough to hear the shot. Height doesn't count.</summary>
    public static bool IsWithinRange(NoiseEventContext context, out Vector3 offsetFromPlayer)
    {
        offsetFromPlayer = (context.SourcePosition - Player.Position).Flat();
        return offsetFromPlayer.LengthSquared() <= context.NoiseRange * context.NoiseRange;
    }

    private void HandleNoise(NoiseEventContext context)
    {
        if (!noiseSystemBehaviour.ShouldNoiseSystemUpdate()
            || context.SourceId == Player.ObjectId
            || !IsWithinRange(context, out var offset)
            || !noiseSystemBehaviour.CanShowIndicatorOnScreen(context, out var viewportPoint))
            return;

        if (!noiseIndicators.TryGetValue(context.SourceId, out var indicator))
            noiseIndicators[context.SourceId] = indicator = noiseSystemBehaviour.GetIndicator();

        noiseSystemBehaviour.ShowIndicator(indicator, viewportPoint, context, offset);
    }

    private void UpdateNoise(float deltaTime)
    {
        if (noiseIndicators.Count == 0)
            return;

        // A player without a character hears no shots.
        var canHear = noiseSystemBehaviour.ShouldNoiseSystemUpdate();
        foreach (var (sourceId, indicator) in noiseIndicators)
        {
            if (canHear
                && indicator.IsShowing
                && IsWithinRange(indicator.NoiseEventContext, out var offset)
                && noiseSystemBehaviour.CanShowIndicatorOnScreen(indicator.NoiseEventContext, out var viewportPoint))
                noiseSystemBehaviour.UpdateIndicator(indicator, deltaTime, viewportPoint, offset);
            else
                silent.Add(sourceId);
        }

        foreach (var sourceId in silent)
        {
            noiseIndicators.Remove(sourceId, out var indicator);
            noiseSystemBehaviour.ReturnIndicator(indicator!);
        }

        silent.Clear();
    }
}
