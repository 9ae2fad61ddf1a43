using Borvane.Game.Core;

namespace Borvane.Game.Character;

/// <summary>
/// An object that can be inside a building. The server tracks which buildings it is in. Players outside them don't see it.
/// </summary>
public sealed class XrayObject : NetworkComponent
{
    private static readonly WorldLocal<ReactiveProperty<bool>> DEFAULT_XRAY_EFFECT_ENABLED = new(() => new(true));

    private readonly SyncSet<int> syncedInteriorTriggerIds = new(1 / 30f);
    private readonly ReactiveProperty<ISet<int>?> interiorTriggerIds = new();
    private IReadOnlyReactiveProperty<bool>? xrayEffectEnabled;

    /// <summary>The ids of the buildings it is in. Subscribers are notified after every change.</summary>
    public IReadOnlyReactiveProperty<ISet<int>?> InteriorTriggerIds => interiorTriggerIds;

    /// <summary>Whether the followed character sees it.</summary>
    public IReadOnlyReactiveProperty<bool> XrayEffectEnabled => xrayEffectEnabled ?? DEFAULT_XRAY_EFFECT_ENABLED.Value;

    public bool IsInInterior => interiorTriggerIds.Value is { Count: > 0 };

    /// <summary>Compares its buildings with those of the followed character, for as long as the group lives.</summary>
    public void Initialize(IObservable<ISet<int>?> localPlayerInteriorTriggerIds, CompositeDisposable disposables)
    {
        var seen = new ReactiveProperty<bool>(localPlayerInteriorTriggerIds.CombineLatest(interiorTriggerIds, IsSeen), true).AddTo(disposables);
        xrayEffectEnabled = seen;
        Disposable.Create(() =>
        {
            if (xrayEffectEnabled == seen)
                xrayEffectEnabled = null;
        }).AddTo(disposables);
    }

    public void CleanUp()
    {
        if (IsServer)
            syncedInteriorTriggerIds.Clear();

        xrayEffectEnabled = null;
    }

    public void SetOnEnterInteriorTrigger(int id)
    {
        if (IsServer)
            syncedInteriorTriggerIds.Add(id);
    }

    public void SetOnExitInteriorTrigger(int id)
    {
        if (IsServer)
            syncedInteriorTriggerIds.Remove(id);
    }

    protected override void Register(NetworkMembers members) => members.Add(syncedInteriorTriggerIds);

    protected override void Created()
    {
        interiorTriggerIds.Value = syncedInteriorTriggerIds;
        syncedInteriorTriggerIds.Changed += _ => interiorTriggerIds.SetValueAndForceNotify(syncedInteriorTriggerIds);
    }

    protected override void TriggerEntered(Shape other)
    {
        if (TryGetInterior(other, out var interior))
            SetOnEnterInteriorTrigger(interior);
    }

    protected override void TriggerLeft(Shape other)
    {
        if (TryGetInterior(other, out var interior))
            SetOnExitInteriorTrigger(interior);
    }

    private bool TryGetInterior(Shape volume, out int id)
    {
        id = 0;
        if (!IsServer || volume.Layer != Layer.InteriorTrigger)
            return false;

        if (!volume.TryGet<InteriorTrigger>(out var interior))
        {
            Log.Error("InteriorTrigger component is missing from interior trigger object", volume.Object);
            return false;
        }

        id = interior.Id;
        return true;
    }

    /// <summary>An object outside is always seen, one in a building only from inside the same building.</summary>
    private static bool IsSeen(ISet<int>? viewer, ISet<int>? own)
    {
        if (own is not { Count: > 0 })
            return true;

        if (viewer is null)
            return false;

        foreach (var id in own)
        {
            if (viewer.Contains(id))
                return true;
        }

        return false;
    }
}
