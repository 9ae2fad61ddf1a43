namespace Borvane.Client.Match.Weapons;

/// <summary>What firing a family of weapons does to the eye. Metres, where nothing else is said.</summary>
public sealed class WeaponFeel : DataAsset
{
    /// <summary>How thick a shot shines.</summary>
    public float TracerWidth = 0.1f;

    /// <summary>Seconds of its way that a shot is long.</summary>
    public float TracerSeconds = 0.045f;

    /// <summary>Seconds for which the way of a shot hangs in the air.</summary>
    public float VapourSeconds;

    /// <summary>How large the fire at the muzzle is, and how far it shoots ahead.</summary>
    public float Flash = 0.3f;

    /// <inheritdoc cref="Flash"/>
    public float FlashLength = 0.6f;

    /// <summary>Tongues of fire, and the degrees to either side into which they shoot.</summary>
    public int FlashTongues = 5;

    /// <inheritdoc cref="FlashTongues"/>
    public float FlashCone = 12;

    /// <summary>Puffs of smoke that a shot leaves.</summary>
    public int Smoke;

    /// <summary>How large a case jumps out; none from a revolver.</summary>
    public float Case;

    /// <summary>How far the weapon jumps back in the hand.</summary>
    public float Recoil = 0.05f;

    /// <summary>Degrees that its muzzle rises.</summary>
    public float Climb = 4;

    /// <summary>Seconds until it lies still again.</summary>
    public float RecoilSeconds = 0.1f;

    /// <summary>How far the shooter's own picture is pushed back.</summary>
    public float Push = 0.03f;

    /// <summary>How much flies about where it hits; 1 is a pistol's.</summary>
    public float Impact = 1;
}
