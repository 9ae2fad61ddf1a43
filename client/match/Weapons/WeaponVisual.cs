namespace Borvane.Client.Match.Weapons;

/// <summary>Stands on every weapon model, knows where its shots leave, and lets it jump in the hand with each.</summary>
public sealed class WeaponVisual : Component
{
    private float recoil;

    public required SceneObject Muzzle { get; init; }

    public required WeaponFeel Feel { get; init; }

    /// <summary>A shot leaves it.</summary>
    public void Kick() => recoil = 1;

    protected override void LateUpdate()
    {
        if (recoil == 0)
            return;

        recoil = MathF.Max(0, recoil - World.Clock.Delta / Feel.RecoilSeconds);

        // It jumps at once and comes back ever slower.
        var strength = recoil * recoil;
        Object.LocalPosition = new(0, 0, -Feel.Recoil * strength);
        Object.LocalRotation = Rotations.FromEuler(new(-Feel.Climb * strength, 0, 0));
    }

    protected override void Disabled() => recoil = 0;
}
