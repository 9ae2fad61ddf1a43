namespace Borvane.Engine;

/// <summary>
/// Which layers meet, so that shapes on one stop movers on the other, and triggers notice them. By default all do.
/// </summary>
public sealed class LayerTable
{
    private readonly int[] met = [.. Enumerable.Repeat(-1, 32)];

    public bool Meets(int one, int other) => (met[one] & (1 << other)) != 0;

    /// <summary>Sets it for both layers. Must be called before there are shapes on them.</summary>
    public void Set(int one, int other, bool meets)
    {
        met[one] = meets ? met[one] | (1 << other) : met[one] & ~(1 << other);
        met[other] = meets ? met[other] | (1 << one) : met[other] & ~(1 << one);
    }

    /// <summary>The layers that a layer meets, as a mask.</summary>
    public int MaskOf(int layer) => met[layer];
}
