namespace Borvane.Client.Match.Shots;

/// <summary>The sparks, dust and smoke of hits and explosions.</summary>
internal static class Sparks
{
    public static readonly SparkBurst Wall = new()
    {
        Count = 9,
        Color = Color.Hex(0xFFDDA0),
        Cone = 70,
        Speed = new(1.5f, 6),
        Seconds = new(0.12f, 0.35f),
        Size = new(0.04f, 0.09f),
    };

    public static readonly SparkBurst Dust = new()
    {
        Count = 6,
        Color = Color.Hex(0xDCCDB2).WithOpacity(0.7f),
        EndColor = Color.Hex(0xCDBB9C).WithOpacity(0),
        Cone = 60,
        Speed = new(0.4f, 1.8f),
        Seconds = new(0.4f, 0.9f),
        Size = new(0.22f, 0.42f),
        Growth = 2.4f,
        Fall = -0.4f,
        Trail = 0,
        IsGlowing = false,
    };

    public static readonly SparkBurst Body = new()
    {
        Count = 10,
        Color = Color.Hex(0xFF8A5C),
        EndColor = Color.Hex(0xD0202A).WithOpacity(0),
        Cone = 55,
        Speed = new(2, 7),
        Seconds = new(0.12f, 0.3f),
        Size = new(0.06f, 0.13f),
    };

    public static readonly SparkBurst Fire = new()
    {
        Count = 26,
        Color = Color.Hex(0xFFE2A0),
        EndColor = Color.Hex(0xFF4A10).WithOpacity(0),
        Speed = new(2, 9),
        Seconds = new(0.16f, 0.36f),
        Size = new(0.5f, 1.1f),
        Growth = 1.8f,
        Fall = 0,
        Drag = 7,
        Trail = 0,
    };

    public static readonly SparkBurst Smoke = new()
    {
        Count = 14,
        Color = Color.Hex(0x6A625A).WithOpacity(0.55f),
        EndColor = Color.Hex(0x8A847C).WithOpacity(0),
        Speed = new(0.6f, 3.2f),
        Seconds = new(0.7f, 1.4f),
        Size = new(0.6f, 1.2f),
        Growth = 2.2f,
        Fall = -0.8f,
        Drag = 3,
        Trail = 0,
        IsGlowing = false,
    };

    public static readonly SparkBurst Splinters = new()
    {
        Count = 30,
        Color = Color.Hex(0xFFD27A),
        Speed = new(5, 14),
        Seconds = new(0.25f, 0.6f),
        Size = new(0.05f, 0.11f),
    };

    /// <summary>Returns the same burst with more or fewer sparks.</summary>
    public static SparkBurst Times(this in SparkBurst burst, float amount) => burst with
    {
        Count = (int)MathF.Ceiling(burst.Count * amount),
        Size = burst.Size * MathF.Sqrt(amount),
        Speed = burst.Speed * MathF.Sqrt(amount),
    };
}
