using System.Diagnostics.CodeAnalysis;

namespace Borvane.Engine;

/// <summary>Makes all controls on its object and below it react or not, and fades everything there as one.</summary>
public sealed class WidgetGroup : Component
{
    /// <summary>A control reacts only if it and every group above it do.</summary>
    public bool IsInteractable { get; set; } = true;

    public float Opacity { get; set; } = 1;

    /// <summary>Whether a place is shown and every group above it reacts: none does on a screen that lies under a box.</summary>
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
