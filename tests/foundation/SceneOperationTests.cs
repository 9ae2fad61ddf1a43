using System.Reactive.Linq;
using Borvane.Engine;
using WQZ.Scene;
using WQZ.Utility.AssetSystem;

namespace Borvane.Tests.Foundation;

public sealed class SceneOperationTests : IDisposable
{
    private readonly World world = new(new WorldOptions
    {
        Scenes = [new("Lobby", _ => { }), new("Map", _ => { })],
        Templates = [new("Pistol", _ => { }) { Labels = ["weapon", "small"] }, new("Rifle", _ => { }) { Labels = ["weapon"] }],
    });
    private readonly List<string> events = [];

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_scene_operation_is_valid_from_its_load_until_it_is_unloaded()
    {
        ISceneOperation? lobby = null;
        world.Run(() => AssetUtility.LoadSceneObservable("Lobby").Subscribe(operation => Log(lobby = operation), () => events.Add("loaded")));
        world.Step(0.1);
        Assert.Equal(["False 0 True", "True 1 True", "loaded"], events);

        events.Clear();
        world.Run(() => lobby!.Unload().Subscribe(Log, () => events.Add("gone")));
        world.Step(0.1);
        Assert.Equal(["False 0 True", "True 1 False", "gone"], events);
        Assert.Equal((false, 1), (lobby!.IsValid, lobby.PercentComplete));
        Assert.False(world.Scenes.IsLoaded("Lobby"));
    }

    [Fact]
    public void A_scene_loaded_without_activation_waits_until_it_is_activated()
    {
        ISceneOperation? map = null;
        world.Run(() => new AssetScene("Map").LoadSceneObservable(SceneLoadMode.Additive, activateOnLoad: false).Subscribe(operation => map = operation));
        world.Step(0.1);
        world.Step(0.1);
        Assert.Equal((false, 0.9f), (map!.IsDone, map.Progress));

        map.ActivateAsync();
        world.Step(0.1);

        Assert.True(map.IsDone);
    }

    [Fact]
    public void The_operation_of_a_replaced_scene_is_no_longer_valid()
    {
        ISceneOperation? lobby = null;
        world.Run(() => AssetUtility.LoadSceneObservable("Lobby").Subscribe(operation => lobby = operation));
        world.Step(0.1);
        world.Run(() => AssetUtility.LoadSceneObservable("Map").Subscribe());
        world.Step(0.1);

        Assert.False(lobby!.IsValid);
    }

    [Fact]
    public void The_load_with_the_higher_priority_goes_first()
    {
        world.Run(() =>
        {
            AssetUtility.LoadSceneObservable("Lobby", SceneLoadMode.Additive).Subscribe(_ => { }, () => events.Add("lobby"));
            AssetUtility.LoadSceneObservable("Map", SceneLoadMode.Additive, priority: 200).Subscribe(_ => { }, () => events.Add("map"));
        });
        world.Step(0.1);

        Assert.Equal(["map", "lobby"], events);
    }

    [Fact]
    public void A_template_loads_only_if_it_has_all_requested_keys()
    {
        world.Run(() =>
        {
            Load("Pistol");
            Load("Pistol", "weapon", "small");
            Load("Rifle", "weapon", "small");
            Load("Moon", "weapon");

            void Load(string name, params string[] keys) => new AssetReference(name).LoadAssetsAsync(keys).TakeLast(1).Subscribe(
                load => events.Add(string.Join(' ', load.Result!)),
                error => events.Add(error.GetType().Name));
        });
        world.Step(0.1);

        Assert.Equal([nameof(KeyNotFoundException), "Pistol", "Pistol", nameof(KeyNotFoundException)], events);
    }

    [Fact]
    public void Errors_of_scene_operations_reach_their_subscribers()
    {
        world.Run(() =>
        {
            AssetUtility.LoadSceneObservable("Moon").Subscribe(_ => { }, error => events.Add(error.Message));
            new Operation("Moon").Unload().Subscribe(_ => { }, error => events.Add(error.Message));
            new AssetScene("Moon").GetAddressOf().Subscribe(_ => { }, error => events.Add(error.Message));
        });

        for (var i = 0; i < 4; i++)
            world.Step(0.1);

        Assert.Equal(3, events.Count);
        Assert.All(events, text => Assert.Contains("'Moon'", text));
    }

    private void Log(ISceneOperation operation) => events.Add($"{operation.IsDone} {operation.Progress} {operation.IsValid}");
}
