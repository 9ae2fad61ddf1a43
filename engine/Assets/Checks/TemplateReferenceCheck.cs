namespace Borvane.Engine;

/// <summary>What an asset names to be loaded later exists.</summary>
public sealed class TemplateReferenceCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        // Without pictures nobody loads what is only seen.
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
