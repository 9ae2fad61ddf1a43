using Borvane.Client.Ui;
using Borvane.Tests.Engine;

namespace Borvane.Tests.Client;

public sealed class TermAccessorTests
{
    [Fact]
    public void A_property_returns_its_term_in_the_current_language()
    {
        using var world = AssetSamples.World(
            ("texts/en.json", """
                {
                  "btn_cancel": "Cancel",
                  "server_us-east-1": "East",
                  "blueprint_perk_technician_efficient_takedown_01_upgrade_after_desc": "after",
                  "blueprint_perk_technician_efficient_takedown_01_upgrade_before_desc": "before"
                }
                """),
            ("texts/de.json", """{ "btn_cancel": "Abbrechen" }"""));

        Assert.Equal(
            ["Cancel", "East", "after", "before"],
            world.Run(() => new[]
            {
                ScriptLocalization.btn_cancel,
                ScriptLocalization.server_us_east_1,
                ScriptLocalization.blueprint_perk_technician_efficient_takedown_01_up_1,
                ScriptLocalization.blueprint_perk_technician_efficient_takedown_01_up_2,
            }));

        world.Translations.Language = "de";

        Assert.Equal("Abbrechen", world.Run(() => ScriptLocalization.btn_cancel));
    }
}
