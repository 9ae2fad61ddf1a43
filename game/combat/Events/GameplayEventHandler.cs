namespace Borvane.Game.Combat;

/// <summary>One hit and how often it happened in the same moment.</summary>
public readonly record struct DamageReport(DamageEventContext Context, int Count);

/// <summary>
/// Tells every client what combat decided on the server. It gathers what is raised in a thirtieth of a second, so that a
/// shotgun's pellets travel as one hit and a count.
/// </summary>
public sealed class GameplayEventHandler : NetworkComponent
{
    private const float BUFFER = 0.033f;

    private readonly NetworkCall<DamageReport> damage = new(CallKind.Observers);
    private readonly NetworkCall<List<NoiseEventContext>> noise = new(CallKind.Observers);
    private readonly NetworkCall<NoiseEventContext> triggerNoise = new(CallKind.PublicServer);
    private readonly NetworkCall<List<HealEventContext>> heal = new(CallKind.Observers);
    private readonly NetworkCall<List<KillEventContext>> kill = new(CallKind.Observers);
    private readonly NetworkCall<List<ArmourBreakEventContext>> armourBreak = new(CallKind.Observers);

    private readonly List<DamageReport> hits = [];
    private readonly List<NoiseEventContext> noises = [];
    private readonly List<HealEventContext> heals = [];
    private readonly List<KillEventContext> kills = [];
    private readonly List<ArmourBreakEventContext> armourBreaks = [];
    private float elapsed;

    public required DamageEvent DamageEvent { get; init; }

    public required NoiseEvent NoiseEvent { get; init; }

    public required HealEvent HealEvent { get; init; }

    public required KillEvent KillEvent { get; init; }

    public required ArmourBreakEvent ArmourBreakEvent { get; init; }

    protected override void Register(NetworkMembers members) => members
        .Add(damage, HandleDamageEvent)
        .Add(noise, contexts => contexts.ForEach(NoiseEvent.TriggerClient))
        .Add(triggerNoise, CmdTriggerNoise)
        .Add(heal, contexts => contexts.ForEach(HealEvent.TriggerClient))
        .Add(kill, contexts => contexts.ForEach(KillEvent.TriggerClient))
        .Add(armourBreak, contexts => contexts.ForEach(ArmourBreakEvent.TriggerClient));

    protected override void Created() => ServiceLocator.Register(this);

    protected override void ServerStarted()
    {
        DamageEvent.OnServerTrigger += Collect;
        NoiseEvent.OnServerTrigger += CollectNoise;
        HealEvent.OnServerTrigger += CollectHeal;
        KillEvent.OnServerTrigger += CollectKill;
        ArmourBreakEvent.OnServerTrigger += CollectArmourBreak;
    }

    protected override void ServerStopped()
    {
        DamageEvent.OnServerTrigger -= Collect;
        NoiseEvent.OnServerTrigger -= CollectNoise;
        HealEvent.OnServerTrigger -= CollectHeal;
        KillEvent.OnServerTrigger -= CollectKill;
        ArmourBreakEvent.OnServerTrigger -= CollectArmourBreak;
        hits.Clear();
        noises.Clear();
        heals.Clear();
        kills.Clear();
        armourBreaks.Clear();
    }

    protected override void Update()
    {
        elapsed += World.Clock.Delta;
        if (!IsServer || elapsed < BUFFER)
            return;

        elapsed = 0;
        foreach (var hit in hits)
            damage.Send(hit);

        hits.Clear();
        Flush(noises, noise);
        Flush(heals, heal);
        Flush(kills, kill);
        Flush(armourBreaks, armourBreak);
    }

    private static void Flush<T>(List<T> gathered, NetworkCall<List<T>> call)
    {
        // Nothing to tell is not told.
        if (gathered.Count == 0)
            return;

        call.Send(gathered);
        gathered.Clear();
    }

    private static void AddOnce<T>(List<T> gathered, T context)
    {
        if (!gathered.Contains(context))
            gathered.Add(context);
    }

    private void Collect(DamageEventContext context)
    {
        for (var i = 0; i < hits.Count; i++)
        {
            if (hits[i].Context != context)
                continue;

            hits[i] = new(context, hits[i].Count + 1);
            return;
        }

        hits.Add(new(context, 1));
    }

    private void CollectNoise(NoiseEventContext context) => AddOnce(noises, context);

    private void CollectHeal(HealEventContext context) => AddOnce(heals, context);

    private void CollectKill(KillEventContext context) => AddOnce(kills, context);

    private void CollectArmourBreak(ArmourBreakEventContext context) => AddOnce(armourBreaks, context);

    private void HandleDamageEvent(DamageReport report)
    {
        for (var i = 0; i < report.Count; i++)
            DamageEvent.TriggerClient(report.Context);
    }

    /// <summary>Only the owner of an object may be loud in its name.</summary>
    private void CmdTriggerNoise(NoiseEventContext context)
    {
        if (Network!.Objects.TryFind((short)context.SourceId, out var source) && source.Owner is { } owner && owner == Network.Objects.Caller)
            NoiseEvent.TriggerServer(context);
    }
}
