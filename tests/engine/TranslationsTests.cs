using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class TranslationsTests
{
    private readonly Dictionary<string, string> files = new()
    {
        ["en"] = """{ "btn_play": "Play", "btn_ok": "OK" }""",
        ["de"] = """{ "btn_play": "Spielen" }""",
        ["twice"] = "{\n  \"btn_play\": \"Play\",\n  \"btn_play\": \"Go\"\n}",
    };

    private readonly List<string> lines = [];
    private readonly Translations texts;

    public TranslationsTests()
    {
        var log = new Log(toConsole: false);
        log.Written += line => lines.Add(line.Text);
        texts = new Translations(path => files[path], log);
    }

    [Fact]
    public void A_change_of_language_shows_at_the_next_reading()
    {
        Assert.Equal("Play", texts["btn_play"]);

        texts.Language = "de";

        Assert.Equal("Spielen", texts["btn_play"]);
    }

    [Fact]
    public void A_term_without_a_text_shows_as_itself_and_is_logged_once_a_language()
    {
        texts.Language = "de";
        Assert.Equal(["btn_ok", "btn_ok", ""], [texts["btn_ok"], texts["btn_ok"], texts[""]]);

        Assert.Equal(["term 'btn_ok' has no text in content/texts/de.json"], lines);
    }

    [Fact]
    public void A_language_that_cannot_be_read_leaves_the_old_one()
    {
        var error = Assert.Throws<InvalidDataException>(() => texts.Language = "twice");

        Assert.StartsWith("content/texts/twice.json:3: ", error.Message);
        Assert.Equal(("en", "Play"), (texts.Language, texts["btn_play"]));
    }
}
