namespace Borvane.Engine;

/// <summary>Gathers what content checks find, each with its file and line.</summary>
public sealed class ContentReport(AssetCatalogue catalogue)
{
    private readonly List<ContentFault> faults = [];

    public IReadOnlyList<ContentFault> Faults => faults;

    /// <summary>Runs checks in a world of this content. One that fails is a fault of its own; the others go on.</summary>
    public void Run(World world, IEnumerable<IContentCheck> checks) => world.Run(() =>
    {
        foreach (var check in checks)
        {
            try
            {
                check.Check(world.Assets, this);
            }
            catch (Exception error)
            {
                faults.Add(new($"{check.GetType().Name} failed: {error}", "content", 0));
            }
        }
    });

    /// <summary>Reports a fault of an asset. The path leads to a field, "GameplayEffect.Modifiers[0].Multiplier"; none means all of it.</summary>
    public void Error(DataAsset asset, string path, string text)
    {
        var entry = asset.Entry ?? throw new ArgumentException($"'{asset}' was made in code: there is no file to mend.", nameof(asset));
        var node = catalogue.Locate(entry, path);
        faults.Add(new($"{asset}{(path is "" ? "" : $": {path}")} {text}", node.File.Path, node.Line));
    }
}
