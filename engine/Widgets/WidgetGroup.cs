using System.Diagnostics.CodeAnalysis;

namespace Borvane.Engine;

/// <summary>Enables or disables all controls on its object and below it, and fades everything there as one.</summary>
public sealed class WidgetGroup : Component
{
    /// <summary>A control reacts only if it and every group above it do.</summary>
    public bool IsInteractable { get; set; } = true;

    public float Opacity { get; set; } = 1;

    /// <summary>
    /// Whether an object is active and all groups above it are interactable. On a screen that a dialog covers, they are not.
    /// </summary>
    public static bool IsOpen([NotNullWhen(true)] SceneObject? place)
    {
        if (place is not { IsActiveInHierarchy: true })
            return false;

        for (SceneObject? above = place; above is not null; above = above.Parent)
        {
            if (above.Get<WidgetGroup>() is { IsEnabled: true, IsInteractable: false })
                return false;
        }

        return true;
    }
}
