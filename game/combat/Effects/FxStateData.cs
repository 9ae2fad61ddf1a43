namespace Borvane.Game.Combat;

/// <summary>The moments at which a weapon, an ability or a projectile shows an effect.</summary>
public enum FxState
{
    Alive = 0,
    Precast = 1,
    ChargeUp = 2,
    Cast = 3,
    Recover = 4,
    TargetHit = 5,
    CriticalHit = 6,
    ArmourHit = 7,
    EnvironmentHit = 8,
    Expire = 9,
}

/// <summary>What is seen at which moment. The first entry of a moment counts.</summary>
public sealed class FxStateData : DataAsset
{
    [Stored]
    private List<VfxData> vfxData = [];

    public IReadOnlyList<VfxData> VfxData => vfxData;
}

public sealed class VfxData
{
    public FxState State;
    public AssetObjectReference? Asset;

    [Stored]
    private bool spawnWithIdentityRotation;

    [Stored]
    private bool scaleAccordingToData;

    public bool SpawnWithIdentityRotation => spawnWithIdentityRotation;

    public bool ScaleAccordingToData => scaleAccordingToData;
}
