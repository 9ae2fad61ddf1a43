namespace Borvane.Engine;

/// <summary>Checks that the templates exist which assets refer to by name, to load them later.</summary>
public sealed class TemplateReferenceCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        // Without graphics, templates that are only visual are never loaded.
        if (!World.Current.Options.HasGraphics)
            return;

        foreach (var asset in assets.All<DataAsset>())
        {
            foreach (var (path, _, value) in assets.ValuesOf(asset))
            {
                if (value is AssetReference { RuntimeKeyIsValid: true } reference && !assets.HasTemplate(reference.AssetGUID))
                    report.Error(asset, path, $"names the template '{reference.AssetGUID}', which the program does not have");
            }
        }
    }
}
