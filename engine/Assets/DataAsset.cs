namespace Borvane.Engine;

/// <summary>Data that designers edit: a file under content/ sets its fields. Each world has its own object of it.</summary>
public abstract class DataAsset
{
    /// <summary>The id by which other assets refer to it; empty for an asset that was created in code.</summary>
    public string AssetName => Entry?.Id ?? "";

    internal AssetEntry? Entry { get; set; }

    public override string ToString() => AssetName;
}

/// <summary>Lets files set a private field, or a property, whose name begins with a small letter in files.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class StoredAttribute : Attribute;
