using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Game.Character;

/// <summary>What a client's player sees of the character: its layer, its name and bars, and the flash when it is hit.</summary>
public sealed partial class CharacterVisibility
{
    private readonly ReactiveProperty<bool> showHitFlash = new();
    private readonly List<SceneObject> hudVisualTargets = [];
    private readonly CompositeDisposable clientDisposables = [];
    private readonly CompositeDisposable xrayDisposables = [];
    private readonly SerialDisposable postMatch = new();
    private PlayerManager? playerManager;
    private float clientHitFlashTimer;
    private bool isClientLocalPlayerInPostMatch;
    private int currentLayer;

    /// <summary>Seconds.</summary>
    public float HitFlashDuration { get; init; }

    /// <summary>Seconds from the end of the followed character to the view after the match.</summary>
    public float DelayedVisibilityChangeDuration { get; init; }

    /// <summary>The visuals whose layer depends on the character's visibility.</summary>
    public SceneObject[]? CharacterVisualTargets { get; init; }

    public bool IsVisible => currentLayer is not (Layer.Invisible or Layer.NoXray);

    private PlayerManager? PlayerManager => playerManager ??= ServiceLocator.TryResolve<PlayerManager>(out var found) ? found : null;

    private PlayerEntity? Tracked => PlayerManager?.TrackedEntity.Value;

    public void SetInPostMatch()
    {
        isClientLocalPlayerInPostMatch = true;
        UpdateVisualLayers();
    }

    public void UpdateVisualLayers()
    {
        GetVisualsTargetLayer(out var hud, out var character);
        HideHudElementsIfNeeded(hud);
        SetLayer(CharacterVisualTargets, character);
    }

    public void GetVisualsTargetLayer(out int hudVisualsTargetLayer, out int characterVisualsTargetLayer) =>
        GetVisualsTargetLayer(isClientLocalPlayerInPostMatch, CharacterVisibilityState, out hudVisualsTargetLayer, out characterVisualsTargetLayer);

    public void GetVisualsTargetLayer(
        bool isInPostMatch,
        CharacterVisibilityState state,
        out int hudVisualsTargetLayer,
        out int characterVisualsTargetLayer) =>
        (hudVisualsTargetLayer, characterVisualsTargetLayer) = state switch
        {
            _ when isInPostMatch => (Layer.Invisible, Layer.CharacterOverlayCamera),
            CharacterVisibilityState.Visible => XrayObject is { XrayEffectEnabled.Value: false }
                ? (Layer.Invisible, Layer.NoXray)
                : (Layer.UI, Layer.Character),
            CharacterVisibilityState.HiddenInCover => Tracked is { } tracked && tracked.IsFriendly(playerEntity)
                ? (Layer.UI, Layer.FriendlyInCover)
                : (Layer.Invisible, Layer.Invisible),
            CharacterVisibilityState.TakeDamage when clientHitFlashTimer > 0 => (Layer.UI, Layer.CharacterHit),
            _ => (Layer.UI, Layer.Character),
        };

    /// <summary>Gives a new visual, such as another weapon, the layer of the character.</summary>
    public void UpdateCharacterVisualTargetLayer(SceneObject visualTarget)
    {
        GetVisualsTargetLayer(out _, out var layer);
        SceneObjectUtility.SetLayerRecursively(layer, visualTarget);
    }

    public void AddItemToHudVisualTarget(SceneObject item)
    {
        if (!hudVisualTargets.Contains(item))
            hudVisualTargets.Add(item);
    }

    public void RemoveItemFromHudVisualTarget(SceneObject item) => hudVisualTargets.Remove(item);

    public void HideHudElementsIfNeeded(int hudVisualsTargetLayer)
    {
        foreach (var item in hudVisualTargets)
            item.IsActive = hudVisualsTargetLayer != Layer.Invisible;
    }

    public void SetLayer(SceneObject[]? targets, int layer)
    {
        if (targets is null)
            return;

        foreach (var target in targets)
            SceneObjectUtility.SetLayerRecursively(layer, target);

        currentLayer = layer;
    }

    protected override void ClientStarted()
    {
        ServiceLocator.Resolve<IGameplayTimeService>().OnGameTick.Listen(this, clientDisposables, CountDownFlash);
        DamageEvent.OnClientTrigger += FlashWhenHit;
        if (PlayerManager is not { } players)
            return;

        players.TrackedEntity.Listen(this, clientDisposables, Follow);
        showHitFlash.CombineLatest(playerEntity.TeamId, players.TrackedEntity, (_, team, tracked) => (team, tracked))
            .Where(seen => seen.team != Constants.TEAM_ID_NONE || seen.tracked == playerEntity)
            .Listen(this, clientDisposables, _ => UpdateVisualLayers());
    }

    protected override void ClientStopped()
    {
        DamageEvent.OnClientTrigger -= FlashWhenHit;
        postMatch.Disposable = null;
        xrayDisposables.Clear();
        clientDisposables.Clear();
        if (!IsServer)
            ResetFields();

        isClientLocalPlayerInPostMatch = false;
        clientHitFlashTimer = 0;
        currentLayer = 0;
        showHitFlash.Value = false;
    }

    private void CountDownFlash(double delta)
    {
        if (clientHitFlashTimer > 0)
            clientHitFlashTimer -= (float)delta;

        showHitFlash.Value = clientHitFlashTimer > 0;
    }

    private void FlashWhenHit(DamageEventContext damage)
    {
        if (damage.Target?.Object == Object)
            clientHitFlashTimer = HitFlashDuration;
    }

    private void Follow(PlayerEntity? tracked)
    {
        postMatch.Disposable = null;
        xrayDisposables.Clear();
        if (tracked == playerEntity)
        {
            var group = new CompositeDisposable();
            postMatch.Disposable = group;
            playerEntity.IsAlive.CombineLatest(playerEntity.HasVictory, (alive, won) => !alive || won)
                .Listen(this, group, isOver => ShowEnd(isOver, group));
            return;
        }

        if (XrayObject is null || tracked?.XrayObject is not { } other)
            return;

        XrayObject.Initialize(other.InteriorTriggerIds, xrayDisposables);
        XrayObject.XrayEffectEnabled.Listen(this, xrayDisposables, _ => UpdateVisualLayers());
    }

    /// <summary>
    /// Shows the followed character for a moment, even in cover. If it has died or won, the view after the match follows.
    /// </summary>
    private void ShowEnd(bool isOver, CompositeDisposable group)
    {
        HideHudElementsIfNeeded(Layer.UI);
        SetLayer(CharacterVisualTargets, Layer.Character);
        World.After(DelayedVisibilityChangeDuration).Listen(this, group, _ =>
        {
            isClientLocalPlayerInPostMatch = isOver;
            UpdateVisualLayers();
        });
    }
}
