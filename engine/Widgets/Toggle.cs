namespace Borvane.Engine;

/// <summary>A switch that is on or off.</summary>
public sealed class Toggle : Control
{
    private readonly ReactiveProperty<bool> isOn = new();

    /// <summary>Subscribers get the current value at once, then every change.</summary>
    public IReadOnlyReactiveProperty<bool> Values => isOn;

    public bool IsOn
    {
        get => isOn.Value;
        set
        {
            // On a closed screen, all toggles of a group may be off.
            if (isOn.Value == value || !value && IsActiveAndEnabled && Group?.KeepsOn(this) == true)
                return;

            isOn.Value = value;
            if (value)
                Group?.SwitchOffOthers(this);
        }
    }

    /// <summary>The group of toggles to which it belongs. At most one of them is on.</summary>
    public ToggleGroup? Group
    {
        get;
        set
        {
            field?.Leave(this);
            field = value;
            value?.Join(this);
        }
    }

    protected override void Used() => IsOn = !IsOn;

    protected override void Destroyed() => Group = null;
}

/// <summary>Toggles of which at most one is on.</summary>
public sealed class ToggleGroup : Component
{
    private readonly List<Toggle> toggles = [];

    public bool MayAllBeOff { get; set; }

    internal void Join(Toggle toggle)
    {
        toggles.Add(toggle);
        if (toggle.IsOn)
            SwitchOffOthers(toggle);
    }

    internal void Leave(Toggle toggle) => toggles.Remove(toggle);

    internal bool KeepsOn(Toggle toggle) => !MayAllBeOff && !toggles.Exists(other => other != toggle && other.IsOn);

    internal void SwitchOffOthers(Toggle on)
    {
        foreach (var toggle in toggles.ToArray())
        {
            if (toggle != on)
                toggle.IsOn = false;
        }
    }
}
