namespace Borvane.Engine;

/// <summary>One rule that all content keeps. Programs run those of their rooms at the start, the tests all.</summary>
public interface IContentCheck
{
    void Check(AssetStore assets, ContentReport report);
}
