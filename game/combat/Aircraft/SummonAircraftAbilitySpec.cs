using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>
/// One character's ability to call an aircraft, once per life. Runs on the server only; clients see the time that is left.
/// </summary>
public sealed class SummonAircraftAbilitySpec : AbilitySpec
{
    private readonly SummonAircraftAbilityScriptableObject asset;
    private readonly PlayerEntity? playerEntity;
    private readonly ReactiveProperty<float> timer = new();

    public SummonAircraftAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
        : base(ability, owner, level, isActive)
    {
        asset = (SummonAircraftAbilityScriptableObject)ability;

        // A client may receive a spec before its owner. Such a spec is only displayed, never run.
        playerEntity = owner?.Get<PlayerEntity>();
    }

    public override bool SupportsClientPrediction => false;

    /// <summary>Seconds for which the aircraft still fights.</summary>
    public IReadOnlyReactiveProperty<float> Timer => timer;

    public float Duration => asset.Duration;

    public int RequiredKillCount => asset.RequiredKillCount;

    /// <summary>Whether the aircraft has been called, which is possible only once.</summary>
    public bool Casted { get; private set; }

    /// <summary>Requires that the match is running, that the caller has enough kills and that it isn't indoors.</summary>
    public override bool CanActivateAbility() =>
        !Casted
        && Owner.AbilityTime.IsInGame
        && playerEntity is not null
        && Owner.CurrentOf(asset.KillCountAttribute) >= asset.RequiredKillCount
        && Owner.Get<XrayObject>() is not { IsInInterior: true }
        && base.CanActivateAbility();

    public override GameplayEffectTimeData CheckActive() => new(timer.Value, Duration);

    /// <summary>
    /// Calls the aircraft. If the caller leaves the match, the aircraft is despawned at once. If the caller dies, it still flies out
    /// of sight, although the character is removed before that.
    /// </summary>
    public override IObservable<Unit> ActivateAbility()
    {
        Owner.AttributeComponent.UpdateAttributeCurrentValues();
        var zoom = Owner.ApplyOwn(asset.ZoomOverrideEffect);
        timer.Value = Duration;
        var spawned = SpawnUtility.GetPooledNetworkObject(asset.NetworkPrefab!, asServer: true);
        spawned.Position = Owner.AbilityPosition;
        spawned.Rotation = Owner.AbilityOrientation;
        SpawnUtility.SpawnNetworkObject(spawned);
        return Fly(spawned).Finally(() =>
        {
            timer.Value = 0;
            Owner.RemoveGameplayEffectSpecFromSelf(zoom);
            if (IsActive.Value)
                SpawnUtility.DespawnNetworkObject(spawned, DespawnType.Pool);
        });
    }

    public override void Write(ByteWriter writer)
    {
        writer.WriteSingle(timer.Value);
        writer.WriteBool(Casted);
    }

    public override void Read(ByteReader reader)
    {
        timer.Value = reader.ReadSingle();
        Casted = reader.ReadBool();
    }

    private IObservable<Unit> Fly(NetworkObject spawned)
    {
        if (spawned.Get<AircraftEntity>() is not { } aircraft)
        {
            Owner.Log.Error($"Ability '{Ability.AssetName}' calls '{spawned.Object.Template}', which is not an aircraft.", Owner);
            SpawnUtility.DespawnNetworkObject(spawned, DespawnType.Pool);
            return Done;
        }

        Casted = true;
        aircraft.Caster = playerEntity;
        aircraft.AircraftBotBehaviour.Caster = playerEntity;
        return aircraft.Visit(IsActive.Where(isActive => !isActive).Select(_ => Unit.Default).Merge(CountDown()));
    }

    private IObservable<Unit> CountDown() => Owner.AbilityTime.OnGameTick.Where(IsLast).Select(_ => Unit.Default);

    private bool IsLast(double length)
    {
        timer.Value -= (float)length;
        ForceSync.Execute();
        return timer.Value <= 0;
    }
}
