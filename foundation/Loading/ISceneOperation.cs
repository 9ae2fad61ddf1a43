using Borvane.Engine;

namespace WQZ.Scene;

/// <summary>The loading or unloading of a scene.</summary>
public interface ISceneOperation
{
    bool IsDone { get; }

    /// <summary>0 to 1.</summary>
    float Progress { get; }

    string SceneName { get; }

    /// <summary>False once the scene is unloaded.</summary>
    bool IsValid { get; }

    /// <summary>0 to 1, and 1 when there is nothing to wait for.</summary>
    float PercentComplete { get; }

    /// <summary>Activates a scene that was loaded with activation held back.</summary>
    AsyncOperation? ActivateAsync();

    IObservable<ISceneOperation> Unload();
}
