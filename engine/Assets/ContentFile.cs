namespace Borvane.Engine;

/// <summary>A file under content/. Its path begins there and uses slashes.</summary>
public sealed record ContentFile(string Path, Func<byte[]> Read)
{
    private const string Texts = "texts/";

    internal bool IsText => Path.StartsWith(Texts, StringComparison.Ordinal) && System.IO.Path.GetExtension(Path) is ".txt" or ".json";

    internal bool IsAsset => !Path.StartsWith(Texts, StringComparison.Ordinal) && Path.EndsWith(".json", StringComparison.Ordinal);

    internal string TextPath => System.IO.Path.ChangeExtension(Path[Texts.Length..], null);

    /// <summary>The path as errors show it.</summary>
    internal string ShownPath => "content/" + Path;

    /// <summary>All files of a folder, except those below the named folders.</summary>
    public static IReadOnlyList<ContentFile> In(string folder, params IReadOnlyList<string> except)
    {
        var files = new List<ContentFile>();
        // Hidden files are skipped by default: editors keep their own data in them.
        var visible = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = false };
        foreach (var file in Directory.EnumerateFiles(folder, "*", visible))
        {
            var path = System.IO.Path.GetRelativePath(folder, file).Replace('\\', '/');
            if (!except.Any(skipped => path.StartsWith(skipped + "/", StringComparison.Ordinal)))
                files.Add(new(path, () => File.ReadAllBytes(file)));
        }

        return files;
    }

    /// <summary>The content folder beside the program or in a folder above it.</summary>
    public static string FindFolder()
    {
        for (var folder = AppContext.BaseDirectory; folder is not null; folder = System.IO.Path.GetDirectoryName(folder))
        {
            // The folder "texts" distinguishes it from other folders of that name.
            var content = System.IO.Path.Combine(folder, "content");
            if (Directory.Exists(System.IO.Path.Combine(content, "texts")))
                return content;
        }

        throw new DirectoryNotFoundException($"The folder content/ is missing: it belongs beside the program, {AppContext.BaseDirectory}, or above it.");
    }
}
