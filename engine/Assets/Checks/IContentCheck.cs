namespace Borvane.Engine;

/// <summary>One rule that all content keeps. The tests run every class of this kind over content/.</summary>
public interface IContentCheck
{
    void Check(AssetStore assets, ContentReport report);
}
