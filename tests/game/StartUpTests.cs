using Borvane.Client.Flow;
using Borvane.Client.Lobby;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Tests.Game;

public sealed class StartUpTests
{
    [Fact]
    public void A_failed_start_shows_the_reason_and_can_be_repeated()
    {
        var attempts = 0;
        var lobby = new SceneTemplate(LobbyScene.Name, _ =>
        {
            if (++attempts == 1)
                throw new IOException("The disk is full.");
        });
        using var world = new World(new WorldOptions { Content = GameContent.All, Scenes = [ClientScenes.All[0], lobby] });
        world.Run(MixedServiceBootStrap.Init);
        world.Run(ClientModelServiceBootStrap.Initialize);
        world.Scenes.Load(ClientScenes.All[0].Name);
        Run(world, seconds: 3);
        Assert.Equal("The disk is full.", world.Scenes.FindComponent<GenericPopupView>()?.DescText?.Text);

        world.Input.Keyboard.Press(Key.Enter);
        Run(world, seconds: 1);

        Assert.True(world.Scenes.IsLoaded(lobby.Name));
    }

    [Theory]
    [InlineData(0.12f, "1.5MB / 12.3MB")]
    [InlineData(1, "")]
    public void A_progress_bar_shows_how_much_content_is_loaded(float progress, string expected)
    {
        using var world = new World();
        var loader = new InitializationLoader { InitialClientScene = new(), InitialServerScene = new() };
        loader.DownloadedBytes.Value = 1_500_000;
        loader.TotalBytes.Value = 12_345_678;
        loader.DownloadProgress.Value = progress;
        world.Run(() => LoadingProgress.AddTo(world.Place(new SceneObject("progress")).Add(new ScreenRoot()), loader));
        world.Step(0.1);

        var text = "";
        foreach (var line in world.View.Screen.Items)
            text += line.Text;

        Assert.Equal(expected, text);
    }

    [Fact]
    public void A_given_match_server_replaces_that_of_the_profile_and_keeps_its_encryption()
    {
        using var world = NewWorld(profile: " Live\n", live: """{ "MatchServer": { "Hostname": "a", "Port": 1, "IsSecure": true }, "Unknown": 3 }""");
        world.Run(() =>
        {
            ProfileLoader.OverrideMatchServer("given.example", 7771);

            var server = ProfileLoader.GetProfile().MatchServer;
            Assert.Equal("https://given.example:7771/", server.BaseUrl);
            Assert.Equal("127.0.0.1", ProfileLoader.GetProfile("local").MatchServer.Hostname);

            ProfileLoader.Init();
            Assert.Equal("a", ProfileLoader.GetProfile().MatchServer.Hostname);
        });
    }

    [Theory]
    [InlineData("EMBEDDED", true)]
    [InlineData("embedded", false)]
    [InlineData("", false)]
    public void Only_the_exact_host_name_selects_offline_mode(string host, bool isOffline) =>
        Assert.Equal(isOffline, ProfileLoader.IsEmbedded(new global::Mixed.Profile { MetaServer = new() { Hostname = host } }));

    [Theory]
    [InlineData("7777", 7777)]
    [InlineData("soon", 5)]
    [InlineData(null, 5)]
    public void The_command_line_sets_the_port_of_a_server(string? value, int port)
    {
        string[] arguments = value is null ? ["-server.port.override"] : ["-server.port.override", value];
        using var world = NewWorld("live", """{ "MatchServer": { "Port": 5 } }""", arguments);
        world.Run(() =>
        {
            var utility = new MatchServerPortUtility();
            Assert.Equal(port, utility.GetMatchServerPort());
            Assert.Equal($"server-{port}.log", Path.GetFileName(utility.LogFilePath));
        });
    }

    [Theory]
    [InlineData("-server.port.override", "abc")]
    [InlineData("-server.port.override", "65535")]
    [InlineData("-server.port.override")]
    public void A_server_refuses_an_invalid_port(params string[] arguments) => Assert.StartsWith(
        "-server.port.override takes a port from 1 to 65534",
        Assert.Throws<ArgumentException>(() => MatchServerProgram.Begin(new WorldOptions { Content = GameContent.Server, Arguments = ["server", .. arguments] })).Message);

    [Fact]
    public void Requested_scenes_are_remembered_and_never_loaded_twice()
    {
        var built = 0;
        using var world = new World(new WorldOptions { Scenes = [new("Square", _ => built++)] });
        var scenes = new SceneService();
        world.Run(() => Assert.Equal((true, 1), (scenes.IsDone, scenes.PercentCompleted)));

        world.Run(() => scenes.LoadScene("Square", SceneLoadMode.Additive, true).Subscribe());
        Run(world, seconds: 0.1);
        world.Run(() => scenes.LoadScene("Square", SceneLoadMode.Single, true).Subscribe(operation => Assert.True(operation.IsDone)));
        Run(world, seconds: 0.1);
        Assert.Equal((1, true), (built, world.Scenes.IsLoaded("Square")));

        world.Run(() => scenes.UnloadScene("Square"));
        Run(world, seconds: 0.1);
        Assert.True(world.Scenes.IsLoaded("Square"));

        world.Run(() => scenes.UnloadScene("Square").Subscribe());
        Run(world, seconds: 0.1);
        Assert.Equal((false, true), (world.Scenes.IsLoaded("Square"), scenes.WasLoaded("Square")));
    }

    private static void Run(World world, double seconds)
    {
        for (var frame = 0; frame < seconds * 60; frame++)
            world.Step(1 / 60.0);
    }

    private static World NewWorld(string profile, string live, params string[] arguments) => new(new WorldOptions
    {
        Arguments = ["game", .. arguments],
        Content = new AssetCatalogue(new AssetTypes(), [
            Text("profile.txt", profile),
            Text("live.json", live),
            Text("local.json", """{ "MatchServer": { "Hostname": "127.0.0.1" } }""")]),
    });

    private static ContentFile Text(string name, string text) => new($"texts/Profile/{name}", () => System.Text.Encoding.UTF8.GetBytes(text));
}
