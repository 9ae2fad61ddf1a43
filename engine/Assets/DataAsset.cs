namespace Borvane.Engine;

/// <summary>What designers tune: its fields stand in a file under content/. One object for each asset and world.</summary>
public abstract class DataAsset
{
    /// <summary>The id under which other assets name it; empty for one that was made in code.</summary>
    public string AssetName => Entry?.Id ?? "";

    internal AssetEntry? Entry { get; set; }

    public override string ToString() => AssetName;
}

/// <summary>Marks a private field that a file may set; public fields need no mark.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StoredAttribute : Attribute;
