using WQZ.Utility;

namespace Borvane.Tests.Foundation;

public sealed class TreeNodeTests
{
    private readonly TreeNode<string> root = new("master", null);

    public TreeNodeTests()
    {
        root.Add("music");
        root.Add("effects");
        root.Children[0].Add("menu");
    }

    [Theory]
    [InlineData(-1, "master -1, music -2, menu -3, effects -2")]
    [InlineData(1, "master 1, music 0, effects 0")]
    [InlineData(0, "master 0")]
    public void A_visit_stops_at_its_maximum_depth(int depth, string visited)
    {
        var steps = new List<string>();
        root.ForEach((name, left) => steps.Add($"{name} {left}"), depth);

        Assert.Equal(visited, string.Join(", ", steps));
    }

    [Fact]
    public void A_search_finds_the_first_match_within_its_depth()
    {
        Assert.Equal("menu", root.FindNode(name => name.StartsWith('m') && name != "master" && name != "music")?.Data);
        Assert.Equal("effects", root.FindNode(name => name is "menu" or "effects", depth: 1)?.Data);
        Assert.Null(root.GetNode(new string("menu")));
    }

    [Fact]
    public void Removing_detaches_one_node_with_its_descendants()
    {
        var menu = root.Children[0].Children[0].Data;
        root.Add(menu);

        Assert.True(root.Remove(menu));
        Assert.Empty(root.Children[0].Children);
        Assert.True(root.Remove(menu));
        Assert.False(root.Remove(menu));
        Assert.Equal(["music", "effects"], root.Children.Select(node => node.Data));
    }
}
