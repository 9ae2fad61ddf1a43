using Borvane.Game.Match;

namespace Borvane.Game.Core;

/// <summary>Lets the network load its scenes through the game's scene service.</summary>
public sealed class BorvaneSceneProcessor : Component, ISceneProcessor
{
    private ISceneService sceneService = null!;

    public void Load(string scene, SceneLoadMode mode, Action loaded)
    {
        if (!Get<NetworkManager>()!.IsServer && scene != MatchScenes.Map)
        {
            Fail(new InvalidOperationException($"The match server asked for the scene '{scene}', which is not a map."));
            return;
        }

        Subscriptions.Add(sceneService.LoadScene(scene, mode, allowSceneActivation: true).TakeLast(1).Subscribe(
            operation =>
            {
                World.Scenes.Active = World.Scenes.Find(scene)!;
                Log.Info($"Scene {scene} Loaded isDone {operation.IsDone} progress {operation.PercentComplete}");
                // Posted, so that the scene's objects have their first frame before the network starts them.
                World.Post(loaded);
            },
            Fail));
    }

    public void Unload(string scene) => sceneService.UnloadScene(scene).Subscribe(_ => { }, error => Log.Exception(error, this));

    protected override void Created()
    {
        sceneService = ServiceLocator.Resolve<ISceneService>();
        Get<NetworkManager>()!.Scenes.Processor = this;
    }

    /// <summary>
    /// A client without the scene would see nothing of the match, so it disconnects. A server without the scene is useless, so it
    /// quits.
    /// </summary>
    private void Fail(Exception error)
    {
        Log.Exception(error, this);
        if (ServiceLocator.Resolve<PlayModeModel>().PlayMode == PlayMode.ServerOnly)
            World.Quit(exitCode: 1);
        else
            Get<NetworkManager>()!.Client.Stop();
    }
}
