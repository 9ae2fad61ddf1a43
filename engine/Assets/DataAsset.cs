namespace Borvane.Engine;

/// <summary>What designers tune: its fields stand in a file under content/. One object for each asset and world.</summary>
public abstract class DataAsset
{
    /// <summary>The id under which other assets name it; empty for one that was made in code.</summary>
    public string AssetName => Entry?.Id ?? "";

    internal AssetEntry? Entry { get; set; }

    public override string ToString() => AssetName;
}

/// <summary>Marks what a file may set though the program can't: a private field, or a property, which files begin with a small letter.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class StoredAttribute : Attribute;
