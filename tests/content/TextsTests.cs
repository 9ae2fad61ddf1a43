using System.Text.Json;
using System.Text.RegularExpressions;
using Borvane.Engine;
using Borvane.Game.Core;

namespace Borvane.Tests.Content;

public sealed partial class TextsTests : IDisposable
{
    private static readonly IReadOnlyList<ContentFile> Files = ContentFile.In(ContentFile.FindFolder());
    private static readonly AssetCatalogue Content = new(new AssetTypes(), Files);

    private readonly World world = new(new WorldOptions { Content = Content });

    public void Dispose() => world.Dispose();

    [Fact]
    public void Every_language_has_every_term()
    {
        var english = Read("en");
        var faults = Files.Select(file => file.Path.Split('/', '.'))
            .Where(path => path is ["texts", _, "json"])
            .SelectMany(path => Faults(english, Read(path[1])).Select(fault => $"{fault} (content/texts/{path[1]}.json)"))
            .ToArray();

        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    [Fact]
    public void The_patterns_for_tools_find_all_terms_and_pictures_in_a_file()
    {
        var terms = Regex.Matches(world.Assets.Text("en"), LocalizationConstants.LOCALIZATION_IDS).Select(match => match.Value);
        Assert.Equal(world.Translations.Terms.Order(), terms.Order());

        var pictures = Regex.Matches("""{ "id": "bolts", "lowResWebAssetPath": "small/bolts.png", "highResWebAssetPath":"bolts.png" }""", WebConstants.WEB_IDS);
        Assert.Equal(["small/bolts.png", "bolts.png"], pictures.Select(match => match.Value));
    }

    [Theory]
    [InlineData("Noch {0}", "")]
    [InlineData("{[NAME]}, noch {0} von {1}", "'x' has {0} {1} {[NAME]}, but English has {0}")]
    [InlineData("Noch eine", "'x' has no placeholders, but English has {0}")]
    [InlineData("Noch {0", "'x' has a brace without a placeholder: Noch {0")]
    [InlineData(" ", "'x' has no text")]
    [InlineData(null, "'x' has no text")]
    public void A_faulty_translation_is_reported(string? translation, string fault)
    {
        var english = new Dictionary<string, string> { ["x"] = "{0} left" };
        var other = new Dictionary<string, string>();
        if (translation is not null)
            other["x"] = translation;

        Assert.Equal(fault, string.Join("; ", Faults(english, other)));
    }

    [Theory]
    [InlineData("Names/botNames", 300)]
    [InlineData("Names/playerNames", 50)]
    public void Names_of_bots_and_players_are_unique_and_on_one_line_each(string path, int atLeast)
    {
        var names = world.Assets.Text(path).Split(["\r\n", "\r", "\n"], StringSplitOptions.None);

        Assert.All(names, name => Assert.Matches(@"^\S.{0,14}\S$", name));
        Assert.Distinct(names, StringComparer.OrdinalIgnoreCase);
        Assert.InRange(names.Length, atLeast, int.MaxValue);
    }

    [Fact]
    public void The_default_profile_needs_no_backend()
    {
        var name = world.Assets.Text("Profile/profile").Trim();
        using var profile = JsonDocument.Parse(world.Assets.Text($"Profile/{name}"));

        Assert.Equal("EMBEDDED", profile.RootElement.GetProperty("MetaServer").GetProperty("Hostname").GetString());

        // The next port is used for websockets.
        Assert.InRange(profile.RootElement.GetProperty("MatchServer").GetProperty("Port").GetInt32(), 1, ushort.MaxValue - 1);
    }

    private Dictionary<string, string> Read(string language)
    {
        world.Translations.Language = language;
        return world.Translations.Terms.ToDictionary(term => term, term => world.Translations[term]);
    }

    private static IEnumerable<string> Faults(Dictionary<string, string> english, Dictionary<string, string> other)
    {
        foreach (var term in other.Keys.Except(english.Keys))
            yield return $"'{term}' is not a term of English";

        foreach (var (term, text) in english)
        {
            var translation = other.GetValueOrDefault(term, "");
            if (string.IsNullOrWhiteSpace(translation))
                yield return $"'{term}' has no text";
            else if (Placeholder().Replace(translation, "").AsSpan().ContainsAny('{', '}'))
                yield return $"'{term}' has a brace without a placeholder: {translation}";
            else if (Filled(translation) != Filled(text))
                yield return $"'{term}' has {Filled(translation)}, but English has {Filled(text)}";
        }
    }

    private static string Filled(string text)
    {
        var placeholders = Placeholder().Matches(text).Select(match => match.Value).Distinct().Order(StringComparer.Ordinal);
        return string.Join(' ', placeholders) is { Length: > 0 } list ? list : "no placeholders";
    }

    [GeneratedRegex(@"\{(\d|\[\w+\])\}")]
    private static partial Regex Placeholder();
}
