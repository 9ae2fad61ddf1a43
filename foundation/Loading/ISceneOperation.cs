using Borvane.Engine;

namespace WQZ.Scene;

/// <summary>A scene that is being loaded or unloaded, or was.</summary>
public interface ISceneOperation
{
    bool IsDone { get; }

    /// <summary>0 to 1.</summary>
    float Progress { get; }

    string SceneName { get; }

    /// <summary>False once the scene is gone.</summary>
    bool IsValid { get; }

    /// <summary>0 to 1, and 1 when there is nothing to wait for.</summary>
    float PercentComplete { get; }

    /// <summary>Lets a scene that was held back begin.</summary>
    AsyncOperation? ActivateAsync();

    IObservable<ISceneOperation> Unload();
}
