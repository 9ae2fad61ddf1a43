namespace Borvane.Engine;

/// <summary>A rule for all content. A program runs the checks of its own assemblies at the start, the tests run all.</summary>
public interface IContentCheck
{
    void Check(AssetStore assets, ContentReport report);
}
