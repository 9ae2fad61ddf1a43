using Borvane.Engine;

namespace WQZ.Utility.SerializableCollections;

/// <summary>A type's own way to hash and compare, but for texts one whose hash is the same in every run.</summary>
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
