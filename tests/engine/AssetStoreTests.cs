using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class AssetStoreTests
{
    [Fact]
    public void A_file_can_contain_all_kinds_of_values()
    {
        using var world = AssetSamples.World(("tools.json", """
            [
              { "type": "Mark", "id": "red", "Name": "Red" },
              { "type": "Mark", "id": "blue" },
              {
                "type": "Drill",
                "id": "drill",
                "Weight": 2.5, "price": 40, "Torque": 1e2, "Serial": 7, // fields of the base class too
                "Settings": { "Gears": 4, "Notes": ["a \"b\"", "ü"] },
                "Grip": "TwoHanded", "Surfaces": "Wood|Steel",
                "Power": [[0, 1], [2, 3]],
                "Muzzle": [1, 2, 3], "Turn": [0, 90, 0], "Paint": "#FF8000",
                "View": "bullet_view",
                "Marks": ["blue", { "type": "Mark", "id": "green" }],
                "Job": { "type": "RowJob", "Jobs": [{ "type": "HoleJob", "Depth": 9 }, { "type": "HoleJob" }] },
                "Wear": { "red": { "OneHanded": 0.5 }, "green": {} },
                "Kit": "*",
                "Spare": { "type": "Saw" },
              },
            ]
            """));

        var drill = world.Assets.Get<Drill>("drill");

        Assert.Equal((2.5f, 40, 100.0, 7u), (drill.Weight, drill.Price, drill.Torque, drill.Serial));
        Assert.Equal((5f, 4), (drill.Settings.Speed, drill.Settings.Gears));
        Assert.Equal(["a \"b\"", "ü"], drill.Settings.Notes);
        Assert.Equal((Grip.TwoHanded, Surfaces.Wood | Surfaces.Steel), (drill.Grip, drill.Surfaces));
        Assert.Equal(2, drill.Power.Evaluate(1));
        Assert.Equal((new Vector3(1, 2, 3), new Color(255, 128, 0)), (drill.Muzzle, drill.Paint));
        Assert.True(Vector3.Distance(Vector3.UnitX, Vector3.Transform(Vector3.UnitZ, drill.Turn)) < 1e-5f);
        Assert.Equal("bullet_view", drill.View!.Name);
        Assert.Equal([9, 1], ((RowJob)drill.Job!).Jobs.Cast<HoleJob>().Select(job => job.Depth));

        var green = world.Assets.Get<Mark>("green");
        Assert.Same(green, drill.Marks[1]);
        Assert.Equal(("green", "green", "green"), (green.AssetName, green.Id, green.Name));
        Assert.Equal("Red", world.Assets.Get<Mark>("red").Name);
        Assert.Equal(0.5f, drill.Wear[world.Assets.Get<Mark>("red")][Grip.OneHanded]);
        Assert.Equal(["drill", "drill.Spare"], drill.Kit.Select(tool => tool.AssetName));
        Assert.Same(drill.Spare, drill.Kit[1]);
    }

    [Fact]
    public void An_asset_inherits_missing_values_from_another()
    {
        using var world = AssetSamples.World(("drills.json", """
            [
              { "type": "Drill", "id": "epic", "like": "rare", "Weight": 1 },
              { "type": "Drill", "id": "rare", "like": "plain", "Settings": { "Gears": 9 }, "Marks": [] },
              { "type": "Drill", "id": "plain", "Weight": 3, "Settings": { "Speed": 8, "Gears": 3 }, "Marks": [{ "type": "Mark", "id": "m" }], "Grip": "TwoHanded" }
            ]
            """));

        var epic = world.Assets.Get<Drill>("epic");
        var plain = world.Assets.Get<Drill>("plain");

        Assert.Equal((1f, 8f, 9, Grip.TwoHanded, 0), (epic.Weight, epic.Settings.Speed, epic.Settings.Gears, epic.Grip, epic.Marks.Length));
        Assert.Equal((3f, 8f, 3, 1), (plain.Weight, plain.Settings.Speed, plain.Settings.Gears, plain.Marks.Length));
    }

    [Fact]
    public void Assets_can_refer_to_each_other_in_cycles_and_long_chains()
    {
        const int Count = 20_000;
        var chain = Enumerable.Range(0, Count).Select(i => $$"""{ "type": "Saw", "id": "saw{{i}}", "Spare": "saw{{(i + 1) % Count}}" }""");
        using var world = AssetSamples.World(("saws.json", $"[{string.Join(',', chain)}]"));

        var first = world.Assets.Get<Tool>("saw0");

        var last = first;
        for (var i = 0; i < Count; i++)
            last = last.Spare!;

        Assert.Same(first, last);
    }

    [Fact]
    public void Each_world_has_its_own_assets()
    {
        var content = AssetSamples.Catalogue(("a.json", """{ "type": "Saw", "id": "saw" }"""));
        using var one = new World(new WorldOptions { Content = content });
        using var other = new World(new WorldOptions { Content = content });

        Assert.Same(one.Assets.Get<Saw>("saw"), one.Assets.Get<Tool>("saw"));
        Assert.NotSame(one.Assets.Get<Saw>("saw"), other.Assets.Get<Saw>("saw"));
    }

    [Fact]
    public void All_assets_of_a_type_are_sorted_by_id()
    {
        using var world = AssetSamples.World(
            ("z/b.json", """[{ "type": "Saw", "id": "a10" }, { "type": "Drill", "id": "a2", "labels": ["heavy"], "Kit": ["B", "*heavy"] }]"""),
            ("a.json", """[{ "type": "Saw", "id": "b", "labels": ["heavy", "old"] }, { "type": "Saw", "id": "B" }, { "type": "Mark", "id": "a" }]"""));

        Assert.Equal(["B", "a10", "a2", "b"], world.Assets.All<Tool>().Select(tool => tool.AssetName));
        Assert.Equal(["a2", "b"], world.Assets.All<Tool>("heavy").Select(tool => tool.AssetName));
        Assert.Equal(["B", "a2", "b"], world.Assets.Get<Drill>("a2").Kit.Select(tool => tool.AssetName));
    }

    [Fact]
    public void A_load_completes_in_the_next_frame()
    {
        using var world = AssetSamples.World(("a.json", """{ "type": "Saw", "id": "saw" }"""));

        var saw = world.Assets.Load<Saw>("saw");
        var missing = world.Assets.Load<Saw>("swa");
        Assert.False(saw.IsDone);
        world.Step(0.1);

        Assert.Same(world.Assets.Get<Saw>("saw"), saw.Result);
        Assert.Equal("The program asks for 'swa', but no file defines a Saw with that id: did you mean 'saw'?", missing.Error!.Message);
    }

    [Theory]
    [InlineData("Profile/profile", "offline")]
    [InlineData("en", "{}")]
    [InlineData("../secret", null)]
    [InlineData("Profile/../../secret", null)]
    [InlineData("/etc/hostname", null)]
    public void Texts_are_read_by_path_and_only_from_their_folder(string path, string? text)
    {
        using var world = AssetSamples.World(("texts/Profile/profile.txt", "offline"), ("texts/en.json", "{}"), ("secret.txt", "x"));

        if (text is null)
            Assert.Throws<FileNotFoundException>(() => world.Assets.Text(path));
        else
            Assert.Equal(text, world.Assets.Text(path));
    }
}
