using System.Text.Json;

namespace Borvane.Engine;

/// <summary>The game's texts by their terms, in the current language.</summary>
public sealed class Translations
{
    private static readonly JsonSerializerOptions Strict = new() { AllowDuplicateProperties = false };

    private readonly AssetStore assets;
    private readonly Log log;
    private readonly HashSet<string> missing = [];
    private Dictionary<string, string> texts = [];
    private string language = "en";

    public Translations(AssetStore assets, Log log)
    {
        this.assets = assets;
        this.log = log;
        try
        {
            texts = Read(language);
        }
        catch (FileNotFoundException error)
        {
            // A game that shows its terms can still be played, and tests need no texts.
            log.Warning(error.Message);
        }
    }

    /// <summary>The current language, named like its file under content/texts/. Setting one that can't be read throws.</summary>
    public string Language
    {
        get => language;
        set
        {
            texts = Read(value);
            language = value;
            missing.Clear();
        }
    }

    /// <summary>All terms that have a text in the current language.</summary>
    public IReadOnlyCollection<string> Terms => texts.Keys;

    /// <summary>The text of a term; a term without one shows as itself.</summary>
    public string this[string term]
    {
        get
        {
            if (texts.TryGetValue(term, out var text))
                return text;

            if (term.Length > 0 && missing.Add(term))
                log.Warning($"The term '{term}' has no text: add it to content/texts/{language}.json.");

            return term;
        }
    }

    private Dictionary<string, string> Read(string name)
    {
        var json = assets.Text(name);
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(json, Strict) ?? [];
        }
        catch (JsonException error)
        {
            throw new ContentException(new ContentFault(error.Message, $"content/texts/{name}.json", (int)(error.LineNumber ?? 0) + 1));
        }
    }
}

public sealed partial class World
{
    private Translations? translations;

    public Translations Translations => translations ??= new(Assets, Log);
}
