using System.Text.Json;

namespace Borvane.Engine;

/// <summary>The game's words: a term gives its text in the present language, at the moment it is asked.</summary>
public sealed class Translations
{
    private static readonly JsonSerializerOptions Strict = new() { AllowDuplicateProperties = false };

    private readonly Func<string, string> readText;
    private readonly Log log;
    private readonly HashSet<string> missing = [];
    private Dictionary<string, string> texts = [];
    private string language = "";

    public Translations(Func<string, string> readText, Log log)
    {
        this.readText = readText;
        this.log = log;
        Language = "en";
    }

    /// <summary>The present language, named like its file under content/texts/. One without a readable file is refused.</summary>
    public string Language
    {
        get => language;
        set
        {
            if (value == language)
                return;

            texts = Parse(value, readText(value));
            language = value;
            missing.Clear();
        }
    }

    /// <summary>The text of a term; a term without one shows as itself.</summary>
    public string this[string term]
    {
        get
        {
            if (texts.TryGetValue(term, out var text))
                return text;

            if (term.Length > 0 && missing.Add(term))
                log.Warning($"term '{term}' has no text in content/texts/{language}.json");

            return term;
        }
    }

    /// <summary>Reads a language file: one object of terms and texts, no term twice.</summary>
    public static Dictionary<string, string> Parse(string language, string json)
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(json, Strict) ?? [];
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"content/texts/{language}.json:{error.LineNumber + 1}: {error.Message}", error);
        }
    }
}
