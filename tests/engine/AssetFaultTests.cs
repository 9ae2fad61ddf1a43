using Borvane.Engine;

namespace Borvane.Tests.Engine;

/// <summary>Each broken file gives one error that says what is wrong, where, and how to fix it.</summary>
public sealed class AssetFaultTests
{
    public static TheoryData<string, string> Broken => new()
    {
        { "[\n  3 ]", """an asset is an object with a "type" and an "id": { "type": "GameplayTag", "id": "tag_dead" } (content/x.json:2)""" },
        { """{ "id": "a" }""", """an asset is an object with a "type" and an "id": { "type": "GameplayTag", "id": "tag_dead" } (content/x.json:1)""" },
        { """{ "type": "Swa", "id": "a" }""", "'Swa' is not a type of asset: did you mean 'Saw'? (content/x.json:1)" },
        { """{ "type": "Tool", "id": "a" }""", "'Tool' is not a type of asset: correct the name or write the class (content/x.json:1)" },
        { """{ "type": "Saw" }""", """this Saw needs an "id": a text that no other asset has (content/x.json:1)""" },
        { "{ \"type\": \"Saw\", \"id\": \"a\",\n\n \"Wieght\": 1 }", "a: Wieght is not a field of Saw: did you mean 'Weight'? (content/x.json:3)" },
        { """{ "type": "Saw", "id": "a", "Weight": 1, "Weight": 2 }""", "a: Weight is given twice: delete one of them (content/x.json:1)" },
        { """{ "type": "Saw", "id": "a", "Weight": "heavy" }""", "a: Weight must be a number, not 'heavy' (content/x.json:1)" },
        { """{ "type": "Saw", "id": "a", "Weight": 1e99 }""", "a: Weight must be a number, not 1e99 (content/x.json:1)" },
        { """{ "type": "Saw", "id": "a", "Spare": "b" }""", "a: Spare names 'b', but no file defines a Tool with that id: add it or name another (content/x.json:1)" },
        { """{ "type": "Saw", "id": "a", "Spare": "mark" }""", "a: Spare names 'mark', which is a Mark, not a Tool (content/x.json:1)" },
        { """{ "type": "Saw", "id": "a", "Spare": { "id": "b" } }""", """a: Spare needs a "type": one of Drill, Saw (content/x.json:1)""" },
        { """{ "type": "Saw", "id": "a", "Spare": { "type": "Swa", "id": "b" } }""", "a: Spare.type can't be 'Swa': did you mean 'Saw'? (content/x.json:1)" },
        { """{ "type": "Saw", "id": "a", "Spare": { "type": "Mark", "id": "b" } }""", "b is a Mark, but a Tool is needed here (content/x.json:1)" },
        { """{ "type": "Saw", "id": "a", "like": "a" }""", "a: like forms a cycle: a, a. Remove 'like' from one of them (content/x.json:1)" },
        { """{ "type": "Saw", "id": "a", "like": "drill" }""", "a: like names 'drill', which is a Drill, not a Saw (content/x.json:1)" },
        { "[{ \"type\": \"Saw\", \"id\": \"c\", \"like\": \"b\" },\n{ \"type\": \"Saw\", \"id\": \"b\", \"like\": \"a\" },\n{ \"type\": \"Saw\", \"id\": \"a\", \"like\": \"b\" }]", "a: like forms a cycle: a, b, a. Remove 'like' from one of them (content/x.json:3)" },
        { "[{ \"type\": \"Mark\", \"id\": \"a\" },\n{ \"type\": \"Saw\", \"id\": \"a\" },\n{ \"type\": \"Drill\", \"id\": \"a\" }]", "the id 'a' is already used in content/x.json:2: change one of them (content/x.json:3)" },
        { """{ "type": "Drill", "id": "a", "Settings": { "Gears": 2.5 } }""", "a: Settings.Gears must be a whole number from -2147483648 to 2147483647, not 2.5 (content/x.json:1)" },
        { """{ "type": "Drill", "id": "a", "Settings": { "Notes": "b" } }""", "a: Settings.Notes must be a list, [...], not 'b' (content/x.json:1)" },
        { """{ "type": "Drill", "id": "a", "Marks": ["mark", null] }""", "a: Marks[1] is empty: take it out of the list (content/x.json:1)" },
        { """{ "type": "Drill", "id": "a", "Marks": "*old" }""", "a: Marks means all with the label 'old', but no Mark has it (content/x.json:1)" },
        { """{ "type": "Drill", "id": "a", "Grip": "twohanded" }""", "a: Grip can't be 'twohanded': did you mean 'TwoHanded'? (content/x.json:1)" },
        { """{ "type": "Drill", "id": "a", "Surfaces": "Wood|Glass" }""", "a: Surfaces can't be 'Glass': use one of None, Wood, Stone, Steel (content/x.json:1)" },
        { """{ "type": "Drill", "id": "a", "Power": [[1, 0], [0, 1]] }""", "a: Power must be a curve: a list of [time, value] with increasing times (content/x.json:1)" },
        { """{ "type": "Drill", "id": "a", "Muzzle": [1, 2] }""", "a: Muzzle must be three numbers: [x, y, z] (content/x.json:1)" },
        { """{ "type": "Drill", "id": "a", "Paint": "red" }""", """a: Paint must be a colour: "#RRGGBB" or "#RRGGBBAA", not 'red' (content/x.json:1)""" },
        { """{ "type": "Drill", "id": "a", "View": "bulet_view" }""", "a: View names the template 'bulet_view', which the program does not have: did you mean 'bullet_view'? (content/x.json:1)" },
        { """{ "type": "Drill", "id": "a", "Job": { "type": "HolJob" } }""", "a: Job.type can't be 'HolJob': did you mean 'HoleJob'? (content/x.json:1)" },
        { """{ "type": "Drill", "id": "a", "Job": { "Depth": 1 } }""", """a: Job needs a "type": one of HoleJob, RowJob (content/x.json:1)""" },
        { """{ "type": "Drill", "id": "a", "Job": { "type": "RowJob", "Jobs": [{ "type": "HoleJob", "Deep": 1 }] } }""", "a: Job.Jobs[0].Deep is not a field of HoleJob: it has Depth (content/x.json:1)" },
        { "{ \"type\": \"Drill\", \"id\": \"a\", \"Wear\": { \"mark\": {},\n\"twin\": {} } }", "a: Wear.twin is given twice: delete one of them (content/x.json:2)" },
        { """{ "type": "Drill", "id": "a", "Wear": { "mark": { "Both": 1 } } }""", "a: Wear.mark.Both can't be 'Both': use one of OneHanded, TwoHanded (content/x.json:1)" },
    };

    [Theory]
    [MemberData(nameof(Broken))]
    public void A_broken_file_is_reported_with_its_line(string text, string fault)
    {
        var content = AssetSamples.Catalogue(("x.json", text), ("others.json", """
            [{ "type": "Mark", "id": "mark", "Name": "one" }, { "type": "Mark", "id": "twin", "Name": "one" }, { "type": "Drill", "id": "drill" }]
            """));

        Assert.Equal(fault, string.Join('\n', content.Check([new Template("bullet_view", _ => { })])));
    }

    [Theory]
    [InlineData("", 1)]
    [InlineData("{ \"type\": \"Saw\",\n \"id\": ", 2)]
    [InlineData("[\n{ \"type\": \"Saw\", \"id\": \"a\" }\n{ \"type\": \"Saw\", \"id\": \"b\" }]", 3)]
    public void A_truncated_file_is_reported_with_the_line_where_it_ends(string text, int line)
    {
        var fault = Assert.Single(AssetSamples.Catalogue(("x.json", text)).Check([]));

        Assert.StartsWith("the file is damaged: ", fault.Text);
        Assert.Equal(("content/x.json", line), (fault.File, fault.Line));
    }

    [Fact]
    public void All_errors_are_reported_at_once_without_consequential_ones()
    {
        var content = AssetSamples.Catalogue(
            ("c.json", """{ "type": "Saw", "id": "c", "Spare": "a" }"""),
            ("b.json", """{ "type": "Saw", "id": "b", "Weight": "x", "Spare": "d" }"""),
            ("a.json", """{ "type": "Saw", "id": "a", """),
            ("e.json", """[{ "type": "Hammer", "id": "e" }, { "type": "Saw", "id": "f", "Spare": "e" }]"""));

        Assert.Equal(["content/a.json", "content/b.json", "content/b.json", "content/e.json"], content.Check([]).Select(fault => fault.File));
    }

    [Fact]
    public void Checks_report_the_line_of_an_inherited_field()
    {
        var content = AssetSamples.Catalogue(("a.json", """
            [
              { "type": "Robot", "id": "new", "like": "old" },
              {
                "type": "Robot",
                "id": "old",
                "Arms": [{ "Tool": "saw", "View": "arm" }, { "View": "amr" }]
              },
              { "type": "Saw", "id": "saw" }
            ]
            """));
        using var world = new World(new WorldOptions { Content = content, Templates = [new Template("arm", _ => { })], HasGraphics = true });
        var report = new ContentReport(content);

        report.Run(world, [new EmptyFieldCheck(), new TemplateReferenceCheck()]);

        Assert.Equal(
            [
                "new: Arms[1].Tool is empty, but the program needs it: give it a value (content/a.json:6)",
                "old: Arms[1].Tool is empty, but the program needs it: give it a value (content/a.json:6)",
                "new: Arms[1].View names the template 'amr', which the program does not have (content/a.json:6)",
                "old: Arms[1].View names the template 'amr', which the program does not have (content/a.json:6)",
            ],
            report.Faults.Select(fault => fault.ToString()));
    }

    [Fact]
    public void Partially_read_assets_are_never_returned()
    {
        using var world = AssetSamples.World(("a.json", """[{ "type": "Saw", "id": "a", "Weight": "x" }, { "type": "Saw", "id": "b", "Spare": "a" }]"""));

        Assert.Throws<ContentException>(() => world.Assets.Get<Saw>("b"));
        Assert.Throws<ContentException>(() => world.Assets.Get<Saw>("b"));
    }
}
