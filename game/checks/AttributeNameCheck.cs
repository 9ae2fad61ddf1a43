using Borvane.Game.Abilities;

namespace Borvane.Game.Checks;

/// <summary>An attribute has one name: some messages carry the asset's, others its own.</summary>
public sealed class AttributeNameCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        foreach (var attribute in assets.All<AttributeScriptableObject>())
        {
            if (attribute.Name != attribute.AssetName)
                report.Error(attribute, "Name", $"is '{attribute.Name}': take it out, the id is the name");
        }
    }
}
