namespace Borvane.Client.Match.Weapons;

/// <summary>Part of every weapon model: has the muzzle, and moves the weapon with the recoil of each shot.</summary>
public sealed class WeaponVisual : Component
{
    private float recoil;

    public required SceneObject Muzzle { get; init; }

    public required WeaponFeel Feel { get; init; }

    /// <summary>Starts the recoil of a shot.</summary>
    public void Kick() => recoil = 1;

    protected override void LateUpdate()
    {
        if (recoil == 0)
            return;

        recoil = MathF.Max(0, recoil - World.Clock.Delta / Feel.RecoilSeconds);

        // The weapon jumps back at once and returns more and more slowly.
        var strength = recoil * recoil;
        Object.LocalPosition = new(0, 0, -Feel.Recoil * strength);
        Object.LocalRotation = Rotations.FromEuler(new(-Feel.Climb * strength, 0, 0));
    }

    protected override void Disabled() => recoil = 0;
}
