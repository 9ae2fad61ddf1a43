using Borvane.Client.Flow.State;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Hud;

/// <summary>Shows the player's weapons in numbered slots.</summary>
public sealed class InventoryView : Component
{
    private const float SecondsToSettle = 0.2f;

    private readonly List<InventorySlotView> inventorySlotsView = [];
    private readonly SerialDisposable swapFailures = new();
    private InventorySlotView? currentSelectedSlot;
    private WeaponAbilityScriptableObject? held;
    private float heldFor;
    private FeedbackTooltip? feedbackTooltip;
    private PlayerManager playerManager = null!;
    private ReloadAlertViewModel reloadAlert = null!;
    private UIAssetFinder assetFinder = null!;
    private FeedbackTooltipManager tooltips = null!;
    private IReadOnlyReactiveProperty<ClientState> state = null!;

    public required Row Container { get; init; }

    public float FeedbackTooltipActiveDuration { get; init; } = FeedbackTooltipManager.DEFAULT_TOOLTIP_ACTIVE_DURATION;

    /// <summary>The first slot has number 1.</summary>
    public IReadOnlyList<InventorySlotView> Slots => inventorySlotsView;

    protected override void Started()
    {
        playerManager = ServiceLocator.Resolve<PlayerManager>();
        reloadAlert = ServiceLocator.Resolve<ReloadAlertViewModel>();
        assetFinder = ServiceLocator.Resolve<UIAssetFinder>();
        tooltips = ServiceLocator.Resolve<FeedbackTooltipManager>();
        state = ServiceLocator.Resolve<IClientStateMachine>().State;
        playerManager.PlayerEntity.Listen(this, player =>
            swapFailures.Disposable = player?.CharacterControl.OnTrySwapToWeaponFail.Subscribe(this, Refuse));
    }

    protected override void Update()
    {
        if (playerManager.PlayerEntity.Value is not { } player || state.Value != ClientState.InGame)
            return;

        if (inventorySlotsView.Count == 0)
            BuildSlots(player.CharacterInventory.GetTotalInventorySlot());

        for (var i = 0; i < inventorySlotsView.Count; i++)
            inventorySlotsView[i].SetData(player.CharacterInventory.GetSlotWeaponData(i + 1));

        OnSelectSlotHandler(player.CharacterInventory.CurrentSelectedSlotIndex.Value);
        if (currentSelectedSlot is not null)
            UpdateSelected(currentSelectedSlot, player);
    }

    protected override void Destroyed() => swapFailures.Dispose();

    private void BuildSlots(int count)
    {
        for (var i = 1; i <= count; i++)
        {
            var slot = Container.Add(new InventorySlotView { Anchor = At.Bottom });
            slot.Add(new ControlView { Action = InputAction.SelectSlot1 + i - 1, Anchor = At.TopLeft, Offset = new(8, 13) });
            inventorySlotsView.Add(slot);
        }
    }

    private void OnSelectSlotHandler(int index)
    {
        var selected = index >= 1 && index <= inventorySlotsView.Count ? inventorySlotsView[index - 1] : null;
        if (selected is null || selected == currentSelectedSlot)
            return;

        if (currentSelectedSlot is { } last)
        {
            last.OnSelectSlot(false);
            last.UpdateReloadText(false);
            last.UpdateAmmoColorText(ColorOf(reloadAlert.IsAmmoAlertValid(last.CurrentAmmo, last.MaxAmmo)));
        }

        currentSelectedSlot = selected;
        selected.OnSelectSlot(true);
    }

    private void UpdateSelected(InventorySlotView slot, PlayerEntity player)
    {
        slot.UpdateReloadText(reloadAlert.IsReloading.Value);

        // A slot changes before the character holds its weapon, and the ammunition arrives a moment later still.
        heldFor = held == player.WeaponManager.WeaponAbility.Value ? heldFor + World.Clock.Delta : 0;
        held = player.WeaponManager.WeaponAbility.Value;
        if (held != slot.Weapon || heldFor < SecondsToSettle)
            return;

        slot.UpdateAmmoText(true, (int)player.CurrentAmmo.Value, (int)player.MaxAmmo.Value);
        slot.UpdateAmmoColorText(ColorOf(reloadAlert.IsShowingReloadAlert.Value));
    }

    private Color ColorOf(bool isAlert) => isAlert ? assetFinder.AmmoAlertColor : assetFinder.AmmoNormalColor;

    private void Refuse(int slot)
    {
        if (feedbackTooltip is not null || slot < 1 || slot > inventorySlotsView.Count || inventorySlotsView[slot - 1] == currentSelectedSlot)
            return;

        feedbackTooltip = tooltips.GetFeedbackTooltip(inventorySlotsView[slot - 1]);
        feedbackTooltip.Show("ui_feedback_tooltip_failed_to_swap_weapon", FeedbackTooltipActiveDuration).Listen(this, _ => feedbackTooltip = null);
    }
}
