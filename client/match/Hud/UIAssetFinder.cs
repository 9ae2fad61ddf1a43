using Borvane.Client.Ui.Look;
using Borvane.Game.Character;

namespace Borvane.Client.Match.Hud;

/// <summary>Settings that several parts of the HUD share, such as when little ammunition is left and how that looks.</summary>
public sealed class UIAssetFinder : Component
{
    /// <summary>How strongly the aim line is drawn while the player aims without firing.</summary>
    public float AimLineOnHoldFire { get; init; } = 0.16f;

    /// <summary>How strongly it is drawn while the player fires or aims a hero move.</summary>
    public float AimLineOnFire { get; init; } = 0.3f;

    public float AimLineOnReload { get; init; } = 0.05f;

    /// <summary>The alert starts when this percentage of the clip is left.</summary>
    public int AmmoReloadAlertPercentage { get; init; } = 30;

    public Color AmmoAlertColor { get; init; } = Color.Hex(0xFF7A5E);

    public Color AmmoNormalColor { get; init; } = Color.White;

    /// <summary>The actions that have a mouse button.</summary>
    public IReadOnlyList<MouseUiData> MouseUiList { get; init; } =
        [new(InputAction.Shoot, MouseButton.Left), new(InputAction.Gadget_Ability, MouseButton.Right)];

    public InventoryUiData InventoryUiDefaultData { get; init; } = new(Icons.Remove, Paint.Off);

    public MouseUiData? GetMouseUiData(InputAction action)
    {
        for (var i = 0; i < MouseUiList.Count; i++)
        {
            if (MouseUiList[i].Action == action)
                return MouseUiList[i];
        }

        return null;
    }

    protected override void Created() => ServiceLocator.Register(this);

    protected override void Destroyed() => ServiceLocator.Unregister(this);
}

/// <summary>An action and the mouse button that is shown lit for it.</summary>
public sealed record MouseUiData(InputAction Action, MouseButton Icon);

/// <summary>How a slot without a weapon looks.</summary>
public sealed record InventoryUiData(string DefaultSlotIcon, Paint DefaultSlotBg);
