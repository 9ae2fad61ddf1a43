namespace Borvane.Game.Core;

/// <summary>Implemented by components of purely visual objects, to get the match's object that they show.</summary>
public interface ILinkedSceneObject
{
    void Register(NetworkComponent component);
}
