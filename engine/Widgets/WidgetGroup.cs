namespace Borvane.Engine;

/// <summary>Makes all controls on its object and below it react or not, and fades everything there as one.</summary>
public sealed class WidgetGroup : Component
{
    /// <summary>A control reacts only if it and every group above it do.</summary>
    public bool IsInteractable { get; set; } = true;

    public float Opacity { get; set; } = 1;
}
