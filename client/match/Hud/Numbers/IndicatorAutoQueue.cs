using Borvane.Game.Abilities;
using Borvane.Game.Character;

namespace Borvane.Client.Match.Hud;

/// <summary>Shows the numbers of one character one after the other, so that each can be read.</summary>
public sealed class IndicatorAutoQueue(TextIndicatorSpawner spawner, AbilitySystemCharacter target)
{
    private readonly Queue<IndicatorEventData> currentQueue = [];

    /// <summary>Disposed together with the queue.</summary>
    public CompositeDisposable Disposables { get; } = [];

    public int Count => currentQueue.Count;

    public void Enqueue(IndicatorEventData data) => currentQueue.Enqueue(data);

    public void StartDequeue(float minDelay) => spawner.World.Every(minDelay).Listen(spawner, Disposables, _ => ShowNext());

    /// <summary>Shows the next number, or drops it if the player can't see it.</summary>
    private void ShowNext()
    {
        if (!currentQueue.TryDequeue(out var next)
            || target is not { IsDestroyed: false }
            || target.Get<PlayerEntity>() is not { IsAlive.Value: true } player
            || !spawner.IsPlayerAlive
            || !spawner.IsInScreen(target.Position))
            return;

        var number = spawner.SpawnIndicator();
        number.SetData(next.IndicatorType, next.Amount, player.GraphicalObject, spawner);
        number.PlayAnimation(spawner.Release);
    }
}
