namespace Borvane.Engine;

/// <summary>Gathers what content checks find, each with its file and line.</summary>
public sealed class ContentReport(AssetCatalogue catalogue)
{
    private readonly List<ContentFault> faults = [];

    public IReadOnlyList<ContentFault> Faults => faults;

    /// <summary>Returns the faults in a world's content, found by all checks of the program and by further ones.</summary>
    public static IReadOnlyList<ContentFault> FaultsOf(World world, params IEnumerable<IContentCheck> more)
    {
        var content = world.Options.Content;
        if (world.Assets.Check() is { Count: > 0 } unreadable)
            return unreadable;

        var report = new ContentReport(content);
        report.Run(world, content.Types.Checks().Concat(more));
        return report.Faults;
    }

    /// <summary>Throws when the content has faults. The exception lists them all, one on each line.</summary>
    public static void ThrowIfFaulty(World world)
    {
        if (FaultsOf(world) is { Count: > 0 } faults)
            throw new ContentException(faults);
    }

    /// <summary>Runs checks in a world of this content. One that throws is reported as a fault; the others still run.</summary>
    public void Run(World world, IEnumerable<IContentCheck> checks) => world.Run(() =>
    {
        foreach (var check in checks)
        {
            try
            {
                check.Check(world.Assets, this);
            }
            catch (ContentException error)
            {
                faults.AddRange(error.Faults);
            }
            catch (Exception error) when (error is KeyNotFoundException or FileNotFoundException)
            {
                faults.Add(new(error.Message, "content", 0));
            }
            catch (Exception error)
            {
                // If there are other faults, one of them most likely made the check fail.
                if (faults.Count == 0)
                    faults.Add(new($"{check.GetType().Name} failed: {error}", "content", 0));
            }
        }
    });

    /// <summary>Reports an asset that the program asks for by its id, if it is missing.</summary>
    public void Need<T>(AssetStore assets, string id)
        where T : DataAsset
    {
        if (!assets.TryGet<T>(id, out _))
            faults.Add(new($"the program asks for the {typeof(T).Name} '{id}', but no file defines it: add it", "content", 0));
    }

    /// <summary>
    /// Reports a fault of an asset. The path leads to a field, "GameplayEffect.Modifiers[0].Multiplier"; an empty one means the
    /// whole asset.
    /// </summary>
    public void Error(DataAsset asset, string path, string text)
    {
        var entry = asset.Entry ?? throw new ArgumentException($"'{asset}' was created in code, so there is no file to correct.", nameof(asset));
        var node = catalogue.Locate(entry, path);
        faults.Add(new($"{asset}{(path is "" ? "" : $": {path}")} {text}", node.File.Path, node.Line));
    }
}
