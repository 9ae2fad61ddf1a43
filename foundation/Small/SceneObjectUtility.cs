using Borvane.Engine;

namespace Borvane.Utility;

/// <summary>Activates objects and moves them between layers.</summary>
public static class SceneObjectUtility
{
    public static void SetActive(this SceneObject target, bool state) => target.IsActive = state;

    /// <summary>
    /// Moves an object and its descendants to a layer. Skips inactive objects with all their descendants;
    /// <paramref name="includeInactive"/> makes an exception only for the first object.
    /// </summary>
    public static void SetLayerRecursively(int layer, SceneObject? obj, bool includeInactive = false)
    {
        if (obj is null || !(obj.IsActive || includeInactive))
            return;

        obj.Layer = layer;
        foreach (var child in obj.Children)
            SetLayerRecursively(layer, child);
    }

    /// <summary>Whether all that <see cref="SetLayerRecursively"/> would move is on the layer.</summary>
    public static bool ValidateLayerRecursively(int layer, SceneObject? obj, bool includeInactive = false)
    {
        if (obj is null || !(obj.IsActive || includeInactive))
            return true;

        return obj.Layer == layer && obj.Children.All(child => ValidateLayerRecursively(layer, child));
    }
}
