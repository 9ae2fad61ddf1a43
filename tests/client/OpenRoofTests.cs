using Borvane.Client.Match.Cameras;
using Borvane.Engine;
using Borvane.Game.Match.Maps;

namespace Borvane.Tests.Client;

public sealed class OpenRoofTests
{
    [Theory]
    [InlineData("inside", 16, true)]
    [InlineData("right behind the house", 20.4f, true)]
    [InlineData("a few steps behind the house", 23.5f, false)]
    [InlineData("in front of the house", 11.5f, false)]
    public void A_roof_that_would_hide_the_player_opens(string place, float north, bool isOpen)
    {
        using var match = new GameMatch(isSeen: true);
        var own = match.Play(0);
        match.Place(own, new(-9.5f, 0, north));
        match.Run(2);

        var world = match.Clients[0];
        var house = world.Run(() => world.Scenes.Active.Objects
            .Select(piece => piece.GetInChildren<Roof>())
            .OfType<Roof>()
            .MinBy(roof => Vector3.Distance(roof.Position, new(-9.5f, 0, 16))))!;
        Assert.True(isOpen == (house.Get<ModelView>()!.Opacity == 0), $"For a player {place}, the opacity of the roof is {house.Get<ModelView>()!.Opacity}.");
        Assert.Equal([place == "inside" ? 1 : 0, 0, 0, 0], house.Walls.Select(wall => wall.Lowered));
    }

    [Fact]
    public void A_roof_closes_when_the_character_inside_is_removed()
    {
        using var match = new GameMatch(isSeen: true);
        var own = match.Play(0);
        match.Place(own, new(-9.5f, 0, 16));
        match.Run(1);
        var inside = own.Get<UnderRoof>()!;
        Assert.NotNull(inside.Roof);

        match.Clients[0].Run(() => own.Object.IsActive = false);
        Assert.Null(inside.Roof);
    }
}
