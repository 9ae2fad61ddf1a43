namespace Borvane.Game.Combat;

public enum SpreadPattern
{
    Random = 0,
    Uniform = 1,
}

/// <summary>How many projectiles a volley has and how far they spread.</summary>
public sealed class FiringPattern : DataAsset
{
    [Range(1, 50)]
    public int ProjectileCount;

    /// <summary>Degrees to either side.</summary>
    public float FiringSpreadAngle;

    public SpreadPattern SpreadPattern;
}
