using WQZ.Audio;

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

/// <summary>The visual effect and the sound of each moment. Only the first entry of a moment is used.</summary>
public sealed class FxStateData : DataAsset
{
    [Stored]
    private List<VfxData> vfxData = [];

    [Stored]
    private List<SfxData> sfxData = [];

    public IReadOnlyList<VfxData> VfxData => vfxData;

    /// <summary>Takes the effect of a moment from its pool; null if the moment has none.</summary>
    public SceneObject? Spawn(FxState state, SceneObject? parent) => Take(Find(state), parent);

    /// <inheritdoc cref="Spawn(FxState, SceneObject?)"/>
    public SceneObject? Spawn(FxState state, Vector3 position, Quaternion rotation, float scale)
    {
        var data = Find(state);
        if (Take(data, null) is not { } effect)
            return null;

        effect.Position = position;
        effect.Rotation = data!.SpawnWithIdentityRotation ? Quaternion.Identity : rotation;
        if (data.ScaleAccordingToData)
            effect.LocalScale = new(scale);

        return effect;
    }

    public void PlaySfx(FxState state, Vector3 position) => sfxData.Find(data => data.State == state)?.Asset.Play(position);

    private static SceneObject? Take(VfxData? data, SceneObject? parent) =>
        data?.Asset is { RuntimeKeyIsValid: true } asset && PoolManager.HasInstance
            ? PoolManager.Instance.SpawnWithAssetGuid(asset.AssetGUID, parent)?.Object
            : null;

    private VfxData? Find(FxState state) => vfxData.Find(data => data.State == state);
}

public sealed class VfxData
{
    public FxState State;
    public AssetObjectReference? Asset;

    [Stored]
    public bool SpawnWithIdentityRotation { get; private set; }

    [Stored]
    public bool ScaleAccordingToData { get; private set; }
}

public sealed class SfxData
{
    public FxState State;
    public AudioPlayerScriptableObject Asset = null!;
}
