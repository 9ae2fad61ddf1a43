namespace WQZ.Utility.SerializableCollections;

/// <summary>The capacities of the stored hash tables: primes, each about a fifth larger than the one before.</summary>
internal static class HashHelpers
{
    public const int MaxPrimeArrayLength = 0x7FEFFFFD;

    private static readonly int[] Primes = [.. Grow()];

    public static int GetMinPrime() => Primes[0];

    /// <summary>Returns the smallest capacity that is at least <paramref name="min"/>.</summary>
    public static int GetPrime(int min)
    {
        if (min < 0)
            throw new ArgumentException(SR.Arg_HTCapacityOverflow);

        var index = Array.BinarySearch(Primes, min);
        if (index < 0)
            index = ~index;

        return index < Primes.Length ? Primes[index] : min;
    }

    /// <summary>Returns the capacity to grow to when all slots are used.</summary>
    public static int ExpandPrime(int oldSize)
    {
        if (oldSize >= MaxPrimeArrayLength)
            return GetPrime(unchecked(2 * oldSize));

        return 2u * (uint)oldSize > MaxPrimeArrayLength ? MaxPrimeArrayLength : GetPrime(2 * oldSize);
    }

    private static IEnumerable<int> Grow()
    {
        yield return 3;
        for (long prime = 7; prime < MaxPrimeArrayLength; prime = Following(prime * 6 / 5))
            yield return (int)prime;

        yield return MaxPrimeArrayLength;
    }

    private static long Following(long number)
    {
        do
            number++;
        while (!IsPrime(number));

        return number;
    }

    private static bool IsPrime(long number)
    {
        if (number % 2 == 0)
            return false;

        for (long divisor = 3; divisor * divisor <= number; divisor += 2)
        {
            if (number % divisor == 0)
                return false;
        }

        return true;
    }
}
