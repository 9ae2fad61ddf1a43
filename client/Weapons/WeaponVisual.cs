namespace Borvane.Client.Weapons;

/// <summary>Stands on every weapon model and knows where its shots leave.</summary>
public sealed class WeaponVisual : Component
{
    public required SceneObject Muzzle { get; init; }
}
