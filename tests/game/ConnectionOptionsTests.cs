using Borvane.Client.Match.Entrance;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Network;

namespace Borvane.Tests.Game;

public sealed class ConnectionOptionsTests
{
    [Fact]
    public void The_command_line_sets_the_server_the_transport_and_the_simulated_conditions() => Assert.Equal(
        new ConnectionOptions
        {
            Server = new ServerAddress("10.0.0.7", 7770),
            Transport = TransportType.Websocket,
            Conditions = new LinkConditions(RoundTrip: 150, Loss: 0.05),
        },
        Read("--connect", "10.0.0.7:7770", "--transport", "websocket", "--round-trip", "150", "--loss", "5"));

    [Theory]
    [InlineData("--connect")]
    [InlineData("--connect", "somewhere")]
    [InlineData("--connect", ":7770")]
    [InlineData("--connect", "somewhere:0")]
    [InlineData("--transport", "pigeon")]
    [InlineData("--round-trip", "-1")]
    [InlineData("--loss", "NaN")]
    public void An_invalid_option_is_explained(params string[] arguments) =>
        Assert.StartsWith(arguments[0], Assert.Throws<ArgumentException>(() => Read(arguments)).Message);

    private static ConnectionOptions Read(params string[] arguments)
    {
        using var world = new World(new WorldOptions { Arguments = ["game", .. arguments] });
        return world.Run(ConnectionOptions.Read);
    }
}
