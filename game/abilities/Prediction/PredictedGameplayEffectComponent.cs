using Borvane.Game.Core;

namespace Borvane.Game.Abilities;

/// <summary>
/// Reconciles the owner's predicted effects: after every tick they are reset to the server's newest state, and changes that the
/// server has not confirmed yet are replayed on top.
/// </summary>
public sealed class PredictedGameplayEffectComponent : NetworkComponent
{
    /// <summary>
    /// The most ticks to replay: as many as an input may wait for its confirmation. An owner that sends no input gets no
    /// confirmation.
    /// </summary>
    private const uint MostReplayed = 90;

    private readonly List<EffectEventSnapshot> effectEventSnapshots = [];
    private readonly Dictionary<GameplayEffectSpec, GameplayEffectSpec> copies = [];
    private readonly HashSet<GameplayTag> previousTags = [];
    private readonly CompositeDisposable clientDisposables = [];

    public required AbilitySystemCharacter AbilitySystemCharacter { get; init; }

    public required AbilitySystemCharacter PredictedAbilitySystemCharacter { get; init; }

    public bool IsPredicted => NetworkObject is not null && IsOwner && IsClient && !IsServer;

    public void OnApplyEffectToSelf(GameplayEffectSpec spec)
    {
        // Effects that the character's tags refused must not be recorded, as a replay doesn't check the tags again.
        if (spec is not { IsActive: false })
            Record(spec, isAdded: true);
    }

    public void OnRemoveEffectFromSelf(GameplayEffectSpec spec) => Record(spec, isAdded: false);

    /// <summary>Logs the predicted and the server's state for comparison.</summary>
    public new void Log()
    {
        WriteEffects("yellow", "Predicted Effects", PredictedAbilitySystemCharacter);
        WriteEffects("orange", "Effects", AbilitySystemCharacter);
        WriteTags("yellow", "Predicted Tags", PredictedAbilitySystemCharacter);
        WriteTags("orange", "Tags", AbilitySystemCharacter);
    }

    protected override void ClientOwnershipChanged()
    {
        Unsubscribe();
        if (!IsPredicted)
            return;

        PredictedAbilitySystemCharacter.OnApplyEffectToSelf += OnApplyEffectToSelf;
        PredictedAbilitySystemCharacter.OnRemoveEffectFromSelf += OnRemoveEffectFromSelf;
        ServiceLocator.Resolve<IGameplayTimeService>().OnPostTick.Listen(this, clientDisposables, _ => Rebuild());
    }

    protected override void ClientStopped()
    {
        Unsubscribe();
        effectEventSnapshots.Clear();
        copies.Clear();
        previousTags.Clear();
    }

    /// <summary>Resets to the server's state and replays all ticks that it doesn't include yet.</summary>
    internal void Rebuild()
    {
        var confirmed = Network!.Objects.ConfirmedRecord;
        if (confirmed == 0)
            return;

        previousTags.Clear();
        foreach (var tag in PredictedAbilitySystemCharacter.PredictedGrantedGameplayTags)
            previousTags.Add(tag);

        ResetToServerState();
        Forget(confirmed);
        Replay(confirmed, Time!.LocalTick);
        if (!previousTags.SetEquals(PredictedAbilitySystemCharacter.PredictedGrantedGameplayTags))
            PredictedAbilitySystemCharacter.ForceRefreshTagEvents();
    }

    private void ResetToServerState()
    {
        ((PredictedAttributeComponent)PredictedAbilitySystemCharacter.AttributeComponent).ResetToServerValues();
        var received = AbilitySystemCharacter.AppliedGameplayEffects;
        var predicted = PredictedAbilitySystemCharacter.PredictedAppliedGameplayEffects;
        var tags = PredictedAbilitySystemCharacter.PredictedGrantedGameplayTags;
        predicted.Clear();
        tags.Clear();
        for (var i = 0; i < received.Count; i++)
        {
            var spec = received[i].spec;
            predicted.Add(new(CopyOf(spec), received[i].modifiers));
            foreach (var tag in spec.IsActive ? spec.GameplayEffect.GameplayEffectTags.GrantedTags : [])
                tags.Add(tag);
        }

        if (copies.Count == predicted.Count)
            return;

        // Some effects have ended: drop their copies.
        copies.Clear();
        for (var i = 0; i < received.Count; i++)
            copies[received[i].spec] = predicted[i].spec;
    }

    private GameplayEffectSpec CopyOf(GameplayEffectSpec received)
    {
        if (!copies.TryGetValue(received, out var copy))
        {
            copy = new(received.GameplayEffect, received.Level, 0, 0, received.TotalDuration) { Id = received.Id };
            copy.SetSource(PredictedAbilitySystemCharacter).SetTarget(received.Target).SetInstigator(received.Instigator);
            copies[received] = copy;
        }

        copy.TimeUntilPeriodTick = received.TimeUntilPeriodTick;
        copy.DurationRemaining = received.DurationRemaining;
        copy.IsActive = received.IsActive;
        return copy;
    }

    private void Forget(uint confirmed)
    {
        var count = 0;
        while (count < effectEventSnapshots.Count && effectEventSnapshots[count].Tick <= confirmed)
            count++;

        effectEventSnapshots.RemoveRange(0, count);
    }

    private void Replay(uint confirmed, uint now)
    {
        var next = 0;
        var length = Time!.TickDelta;
        for (var tick = Math.Max(confirmed, now > MostReplayed ? now - MostReplayed : 0) + 1; tick <= now; tick++)
        {
            // By index: a replayed removal records itself again at the end of the list, so it holds until the server removes the effect.
            for (; next < effectEventSnapshots.Count && effectEventSnapshots[next].Tick <= tick; next++)
            {
                if (effectEventSnapshots[next].Tick == tick)
                    Replay(effectEventSnapshots[next], tick);
            }

            PredictedAbilitySystemCharacter.SystemUpdate(length, replay: tick != now);
            PredictedAbilitySystemCharacter.AttributeComponent.UpdateAttributeCurrentValues();
        }
    }

    private void Replay(EffectEventSnapshot snapshot, uint tick)
    {
        if (!snapshot.IsAdded)
        {
            PredictedAbilitySystemCharacter.ReplayRemoveGameplayEffectSpecFromSelf(snapshot.Spec);
            return;
        }

        // Restores the recorded duration, which may differ from the asset's. Resets the id, so that it is numbered as on the
        // server, which applies the effect only once.
        snapshot.Spec.Reset();
        snapshot.Spec.SetDuration(snapshot.Duration).SetTotalDuration(snapshot.TotalDuration);
        snapshot.Spec.Id = default;
        PredictedAbilitySystemCharacter.ReplayApplyGameplayEffectSpecToSelf(snapshot.Spec, (int)tick);
    }

    private void Record(GameplayEffectSpec? spec, bool isAdded)
    {
        if (spec is not null)
            effectEventSnapshots.Add(new(Time!.LocalTick, spec, isAdded, spec.DurationRemaining, spec.TotalDuration));
    }

    private void Unsubscribe()
    {
        PredictedAbilitySystemCharacter.OnApplyEffectToSelf -= OnApplyEffectToSelf;
        PredictedAbilitySystemCharacter.OnRemoveEffectFromSelf -= OnRemoveEffectFromSelf;
        clientDisposables.Clear();
    }

    private void WriteEffects(string color, string title, AbilitySystemCharacter character)
    {
        World.Log.Info($"<color={color}>{title}</color>");
        foreach (var container in character.AppliedGameplayEffects)
        {
            var spec = container.spec;
            object[] row = [container.GetId(), spec.GameplayEffect.AssetName, spec.TotalDuration, spec.DurationRemaining, spec.TimeUntilPeriodTick];
            World.Log.Info($"<color={color}>\t{string.Join(" | ", row)}</color>");
        }
    }

    private void WriteTags(string color, string title, AbilitySystemCharacter character)
    {
        World.Log.Info($"<color={color}>{title}</color>");
        World.Log.Info($"<color={color}>\t{string.Join(", ", character.GrantedGameplayTags.Select(tag => tag.AssetName))}</color>");
    }

    /// <summary>One predicted change, with the tick in which it was made.</summary>
    private readonly record struct EffectEventSnapshot(uint Tick, GameplayEffectSpec Spec, bool IsAdded, float Duration, float TotalDuration);
}
