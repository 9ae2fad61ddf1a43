using Borvane.Game.Abilities;

namespace Borvane.Game.Checks;

/// <summary>Checks that an attribute's Name is that of its asset: some packets contain the one, some the other.</summary>
public sealed class AttributeNameCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        foreach (var attribute in assets.All<AttributeScriptableObject>())
        {
            if (attribute.Name != attribute.AssetName)
                report.Error(attribute, "Name", $"is '{attribute.Name}', but must be the asset's id: leave it out");
        }
    }
}
