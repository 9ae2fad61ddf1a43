using System.Text;
using Borvane.Client.Flow;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Sounds;
using WQZ;

namespace Borvane.Tests.Content;

public sealed class ContentTests
{
    [Fact]
    public void All_content_passes_all_checks()
    {
        var faults = FaultsOf(new() { Content = GameContent.All, Templates = ClientScenes.Templates, Sounds = SoundBook.All, HasGraphics = true }, TextChecks())
            .Union(FaultsOf(new() { Content = GameContent.Server, Templates = MatchNetwork.Templates }))
            .ToList();

        if (faults.Count > 0)
            Assert.Fail($"{faults.Count} faults in content/:\n{string.Join('\n', faults)}");
    }

    [Theory]
    [InlineData("characters/hero_stats.json", "5.56, 5.68", "5.56, 5,68", "hero_stats: statValues[2].Values has 11 values")]
    [InlineData("characters/hero_stats.json", "[110,", "[0,", "hero_stats: statValues[0].Values must lie between 1 and 10000")]
    [InlineData("characters/hero_stats.json", "\"Attribute\": \"MaxHealth\"", "\"Attribute\": \"KillCount\"", "characters: characterAttributes has 'Health' before")]
    [InlineData("weapons/pistol_revolver.json", "\"Multiplier\": 34 ", "\"Multiplier\": -34 ", "Multiplier must lie between 0 and 10000")]
    [InlineData("weapons/machinegun_light.json", "\"Multiplier\": 50 ", "\"Multiplier\": 0 ", "onEquipEffects must set MaxAmmo to 1 or more")]
    [InlineData("rules/magnitudes.json", "\"id\": \"one\", \"magnitude\": 1 ", "\"id\": \"one\", \"magnitude\": 2 ", "DurationModifier must be 'one'")]
    [InlineData("heroes/classes.json", "\"ItemData\": \"aircraft\"", "\"ItemData\": \"dash\"", "always yield a finished ability of their kind")]
    [InlineData("texts/Profile/profile.txt", "offline", "ofline", "no text content/texts/Profile/ofline")]
    public void A_program_with_broken_content_does_not_start(string path, string valid, string broken, string fault)
    {
        var files = ContentFile.In(ContentFile.FindFolder(), "client").Select(file => file.Path == path ? Replace(file, valid, broken) : file);
        var types = new AssetTypes(typeof(DataAsset).Assembly, typeof(ServiceLocator).Assembly, typeof(GameAssets).Assembly);
        using var world = new World(new() { Content = new AssetCatalogue(types, files), Templates = MatchNetwork.Templates });

        Assert.Contains(fault, Assert.Throws<ContentException>(() => ContentReport.ThrowIfFaulty(world)).Message);
    }

    [Fact]
    public void No_scene_name_contains_another()
    {
        var names = ClientScenes.All.Concat(MatchScenes.ForServer).Select(scene => scene.Name).Distinct().ToArray();

        Assert.All(names, name => Assert.DoesNotContain(names, other => other != name && other.Contains(name)));
    }

    private static ContentFile Replace(ContentFile file, string valid, string broken)
    {
        var text = Encoding.UTF8.GetString(file.Read());
        Assert.Contains(valid, text);
        return new(file.Path, () => Encoding.UTF8.GetBytes(text.Replace(valid, broken)));
    }

    private static IReadOnlyList<ContentFault> FaultsOf(WorldOptions options, params IEnumerable<IContentCheck> more)
    {
        using var world = new World(options);
        return ContentReport.FaultsOf(world, more);
    }

    /// <summary>Checks that are too slow to run at the start of the game.</summary>
    private static IEnumerable<IContentCheck> TextChecks() => typeof(ContentTests).Assembly.GetTypes()
        .Where(type => type is { IsAbstract: false, IsNested: false } && type.IsAssignableTo(typeof(IContentCheck)))
        .Select(type => (IContentCheck)Activator.CreateInstance(type)!);
}
