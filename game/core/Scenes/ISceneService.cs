namespace Borvane.Game.Core;

/// <summary>Loads and unloads all scenes of the game.</summary>
public interface ISceneService
{
    /// <summary>Starts to load a scene immediately, even without a subscriber.</summary>
    IObservable<ISceneOperation> LoadScene(string sceneName, SceneLoadMode mode, bool allowSceneActivation);

    /// <summary>Unloads a scene on subscription.</summary>
    IObservable<ISceneOperation> UnloadScene(string sceneName);

    /// <summary>On the server: loads a scene for all clients on subscription.</summary>
    IObservable<Unit> LoadGlobalSceneObservable(string globalScene, ReplaceScenes replaceOption);

    /// <summary>On the server: loads a scene for some clients on subscription.</summary>
    IObservable<Unit> LoadConnectionSceneObservable(string connectionScene, Connection[] connection);

    /// <summary>Emits a value in the first frame in which the active scene's name contains the text.</summary>
    IObservable<Unit> WaitTillSceneIsActive(string sceneName);

    /// <summary>Whether nothing is being loaded.</summary>
    bool IsDone { get; }

    /// <summary>The progress of the latest scene operation, 0 to 1.</summary>
    float PercentCompleted { get; }

    /// <summary>Whether this scene was ever requested.</summary>
    bool WasLoaded(string sceneName);
}
