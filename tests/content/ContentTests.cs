using Borvane.Client.Flow;
using Borvane.Engine;
using Borvane.Game.Match;

namespace Borvane.Tests.Content;

public sealed class ContentTests
{
    [Fact]
    public void All_content_keeps_all_rules()
    {
        var faults = GameContent.All.Check(ClientScenes.Templates).Union(GameContent.Server.Check(MatchNetwork.Templates)).ToList();
        if (faults.Count == 0)
            faults = CheckRules();

        if (faults.Count > 0)
            Assert.Fail($"{faults.Count} faults in content/:\n{string.Join('\n', faults)}");
    }

    [Fact]
    public void No_scene_is_taken_for_another()
    {
        var names = ClientScenes.All.Concat(MatchScenes.ForServer).Select(scene => scene.Name).Distinct().ToArray();

        Assert.All(names, name => Assert.DoesNotContain(names, other => other != name && other.Contains(name)));
    }

    private static List<ContentFault> CheckRules()
    {
        using var world = new World(new WorldOptions { Content = GameContent.All, Templates = ClientScenes.Templates });
        var report = new ContentReport(GameContent.All);
        report.Run(world, Checks());
        return [.. report.Faults];
    }

    private static IEnumerable<IContentCheck> Checks() => new[] { typeof(IContentCheck).Assembly, typeof(ContentTests).Assembly }
        .SelectMany(assembly => assembly.GetTypes())
        .Where(type => type is { IsAbstract: false, IsNested: false } && type.IsAssignableTo(typeof(IContentCheck)))
        .OrderBy(type => type.Name, StringComparer.Ordinal)
        .Select(type => (IContentCheck)Activator.CreateInstance(type)!);
}
