using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class TranslationsTests : IDisposable
{
    private readonly List<string> lines = [];
    private readonly World world = AssetSamples.World(
        ("texts/en.json", """{ "btn_play": "Play", "btn_ok": "OK" }"""),
        ("texts/de.json", """{ "btn_play": "Spielen" }"""),
        ("texts/twice.json", "{\n  \"btn_play\": \"Play\",\n  \"btn_play\": \"Go\"\n}"));

    public TranslationsTests() => world.Log.Written += line => lines.Add(line.Text);

    private Translations Texts => world.Translations;

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_change_of_language_affects_the_next_read()
    {
        Assert.Equal("Play", Texts["btn_play"]);

        Texts.Language = "de";

        Assert.Equal("Spielen", Texts["btn_play"]);
    }

    [Fact]
    public void A_term_without_a_text_returns_its_key_and_is_logged_once()
    {
        Texts.Language = "de";

        Assert.Equal(["btn_ok", "btn_ok", ""], [Texts["btn_ok"], Texts["btn_ok"], Texts[""]]);
        Assert.Equal(["The term 'btn_ok' has no text: add it to content/texts/de.json."], lines);
    }

    [Fact]
    public void An_unreadable_language_file_keeps_the_old_language()
    {
        Assert.Throws<FileNotFoundException>(() => Texts.Language = "fr");
        var fault = Assert.Single(Assert.Throws<ContentException>(() => Texts.Language = "twice").Faults);

        Assert.Equal(("content/texts/twice.json", 3), (fault.File, fault.Line));
        Assert.Equal(("en", "Play"), (Texts.Language, Texts["btn_play"]));
    }
}
