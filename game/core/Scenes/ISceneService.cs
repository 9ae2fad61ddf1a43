namespace Borvane.Game.Core;

/// <summary>The one way in which the game loads and unloads scenes.</summary>
public interface ISceneService
{
    /// <summary>Starts to load a scene at the call, whether or not anybody subscribes.</summary>
    IObservable<ISceneOperation> LoadScene(string sceneName, SceneLoadMode mode, bool allowSceneActivation);

    /// <summary>Unloads a scene when somebody subscribes.</summary>
    IObservable<ISceneOperation> UnloadScene(string sceneName);

    /// <summary>On the server: loads a scene for everybody when somebody subscribes.</summary>
    IObservable<Unit> LoadGlobalSceneObservable(string globalScene, ReplaceScenes replaceOption);

    /// <summary>On the server: loads a scene for some clients when somebody subscribes.</summary>
    IObservable<Unit> LoadConnectionSceneObservable(string connectionScene, Connection[] connection);

    /// <summary>Gives a value in the first frame in which the active scene's name contains the text.</summary>
    IObservable<Unit> WaitTillSceneIsActive(string sceneName);

    /// <summary>Whether nothing is being loaded.</summary>
    bool IsDone { get; }

    /// <summary>How far the latest work on a scene is, 0 to 1.</summary>
    float PercentCompleted { get; }

    /// <summary>Whether this scene was ever asked for.</summary>
    bool WasLoaded(string sceneName);
}
