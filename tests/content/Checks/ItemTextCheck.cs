using Borvane.Engine;
using Borvane.Game.Core;

namespace Borvane.Tests.Content;

/// <summary>Checks that every item has a name and a description.</summary>
public sealed class ItemTextCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        var terms = World.Current.Translations.Terms.ToHashSet();
        foreach (var item in assets.All<ItemData>())
        {
            Check("nameLocalizationKey", item.NameLocalizationKey);
            Check("descriptionLocalizationKey", item.DescriptionLocalizationKey);

            void Check(string field, string term)
            {
                if (!terms.Contains(term))
                    report.Error(item, field, $"names the term '{term}', which content/texts/en.json does not have");
            }
        }
    }
}
