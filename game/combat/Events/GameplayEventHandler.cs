namespace Borvane.Game.Combat;

/// <summary>One hit and how often it happened in the same moment.</summary>
public readonly record struct DamageReport(DamageEventContext Context, int Count);

/// <summary>
/// Sends combat events from the server to every client. It collects those of a thirtieth of a second, so that a shotgun's pellets
/// are sent as one hit and a count.
/// </summary>
public sealed class GameplayEventHandler : NetworkComponent
{
    private const float BUFFER = 0.033f;

    private readonly NetworkCall<DamageReport> damage = new(CallKind.Observers);
    private readonly NetworkCall<NoiseEventContext> triggerNoise = new(CallKind.PublicServer);
    private readonly List<DamageReport> hits = [];
    private readonly EventWindow<NoiseEventContext> noises = new();
    private readonly EventWindow<HealEventContext> heals = new();
    private readonly EventWindow<KillEventContext> kills = new();
    private readonly EventWindow<ArmourBreakEventContext> armourBreaks = new();
    private float elapsed;

    public required DamageEvent DamageEvent { get; init; }

    public required NoiseEvent NoiseEvent { get; init; }

    public required HealEvent HealEvent { get; init; }

    public required KillEvent KillEvent { get; init; }

    public required ArmourBreakEvent ArmourBreakEvent { get; init; }

    /// <summary>On a client: reports a noise that its own character makes.</summary>
    public void CmdTriggerNoise(NoiseEventContext noiseEventContext) => triggerNoise.Send(noiseEventContext);

    protected override void Register(NetworkMembers members) => members
        .Add(damage, HandleDamageEvent)
        .Add(noises.Call, contexts => contexts.ForEach(NoiseEvent.TriggerClient))
        .Add(triggerNoise, MakeNoise)
        .Add(heals.Call, contexts => contexts.ForEach(HealEvent.TriggerClient))
        .Add(kills.Call, contexts => contexts.ForEach(KillEvent.TriggerClient))
        .Add(armourBreaks.Call, contexts => contexts.ForEach(ArmourBreakEvent.TriggerClient));

    protected override void Created() => ServiceLocator.Register(this);

    protected override void ServerStarted()
    {
        DamageEvent.OnServerTrigger += Collect;
        NoiseEvent.OnServerTrigger += noises.Gather;
        HealEvent.OnServerTrigger += heals.Gather;
        KillEvent.OnServerTrigger += kills.Gather;
        ArmourBreakEvent.OnServerTrigger += armourBreaks.Gather;
    }

    protected override void ServerStopped()
    {
        DamageEvent.OnServerTrigger -= Collect;
        NoiseEvent.OnServerTrigger -= noises.Gather;
        HealEvent.OnServerTrigger -= heals.Gather;
        KillEvent.OnServerTrigger -= kills.Gather;
        ArmourBreakEvent.OnServerTrigger -= armourBreaks.Gather;
        hits.Clear();
        noises.Clear();
        heals.Clear();
        kills.Clear();
        armourBreaks.Clear();
    }

    protected override void Destroyed() => ServiceLocator.Unregister(this);

    protected override void Update()
    {
        // Keeps the remainder: server frames take about as long as this interval, so otherwise each slightly shorter one would
        // skip a send.
        elapsed = MathF.Min(elapsed + World.Clock.Delta, 2 * BUFFER);
        if (!IsServer || elapsed < BUFFER)
            return;

        elapsed -= BUFFER;
        foreach (var hit in hits)
            damage.Send(hit);

        hits.Clear();
        noises.Send();
        heals.Send();
        kills.Send();
        armourBreaks.Send();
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

    private void HandleDamageEvent(DamageReport report)
    {
        for (var i = 0; i < report.Count; i++)
            DamageEvent.TriggerClient(report.Context);
    }

    /// <summary>
    /// Accepts noise only from the owner of the object that makes it, and only at that object's position, because noise shows
    /// players and bots where an opponent is.
    /// </summary>
    private void MakeNoise(NoiseEventContext context)
    {
        if (!Network!.Objects.TryFind((short)context.SourceId, out var source)
            || source.ObjectId != context.SourceId
            || source.Owner is not { } owner
            || owner != Network.Objects.Caller)
            return;

        NoiseEvent.TriggerServer(context with
        {
            NoiseDurationModifier = 0,
            NoiseRange = context.NoiseProfile?.NoiseRange ?? 0,
            SourcePosition = source.Position,
        });
    }
}
