using Borvane.Client.Ui.Look;
using Borvane.Game.Character;

namespace Borvane.Client.Match.Hud;

/// <summary>What the parts of the display have in common: when little ammunition is left, and how that looks.</summary>
public sealed class UIAssetFinder : Component
{
    /// <summary>How strong the player's aim is drawn while he only aims.</summary>
    public float AimLineOnHoldFire { get; init; } = 0.16f;

    /// <summary>While he fires or throws.</summary>
    public float AimLineOnFire { get; init; } = 0.3f;

    public float AimLineOnReload { get; init; } = 0.05f;

    /// <summary>Percent of the clip from which on down there is an alert.</summary>
    public int AmmoReloadAlertPercentage { get; init; } = 30;

    public Color AmmoAlertColor { get; init; } = Color.Hex(0xFF7A5E);

    public Color AmmoNormalColor { get; init; } = Color.White;

    /// <summary>What is pressed with the mouse.</summary>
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

/// <summary>An action, and the button that is shown lit on a mouse.</summary>
public sealed record MouseUiData(InputAction Action, MouseButton Icon);

/// <summary>How a slot looks in which there is no weapon.</summary>
public sealed record InventoryUiData(string DefaultSlotIcon, Paint DefaultSlotBg);
