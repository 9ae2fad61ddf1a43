using Borvane.Engine;

namespace WQZ.Utility.SerializableCollections;

/// <summary>The default comparer of a type, except for strings: their hash has to be the same in every run.</summary>
internal static class StableComparer<T>
{
    public static IEqualityComparer<T> Default { get; } =
        typeof(T) == typeof(string) ? (IEqualityComparer<T>)(object)new TextComparer() : EqualityComparer<T>.Default;

    private sealed class TextComparer : IEqualityComparer<string>
    {
        public bool Equals(string? x, string? y) => x == y;

        public int GetHashCode(string text) => (int)StableHash.Of(text);
    }
}
