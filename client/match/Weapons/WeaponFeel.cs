namespace Borvane.Client.Match.Weapons;

/// <summary>How firing a family of weapons looks. Values are in metres unless stated otherwise.</summary>
public sealed class WeaponFeel : DataAsset
{
    /// <summary>The width of a shot's tracer.</summary>
    public float TracerWidth = 0.1f;

    /// <summary>The length of a tracer, as the seconds that the shot takes to fly it.</summary>
    public float TracerSeconds = 0.045f;

    /// <summary>Seconds for which the vapour trail of a shot stays visible.</summary>
    public float VapourSeconds;

    /// <summary>The size of the muzzle flash, and how far it reaches ahead.</summary>
    public float Flash = 0.3f;

    /// <inheritdoc cref="Flash"/>
    public float FlashLength = 0.6f;

    /// <summary>The number of tongues of fire, and their spread in degrees to either side.</summary>
    public int FlashTongues = 5;

    /// <inheritdoc cref="FlashTongues"/>
    public float FlashCone = 12;

    /// <summary>Puffs of smoke that a shot leaves.</summary>
    public int Smoke;

    /// <summary>The size of the ejected case; 0 for none, as from a revolver.</summary>
    public float Case;

    /// <summary>How far the weapon jumps back in the hand.</summary>
    public float Recoil = 0.05f;

    /// <summary>Degrees that its muzzle rises.</summary>
    public float Climb = 4;

    /// <summary>Seconds until the weapon is still again.</summary>
    public float RecoilSeconds = 0.1f;

    /// <summary>How far the shooter's camera is pushed back.</summary>
    public float Push = 0.03f;

    /// <summary>The amount of sparks and dust at a hit; 1 is a pistol's.</summary>
    public float Impact = 1;
}
