namespace Borvane.Game.Core;

/// <summary>Stands on what is only seen, and learns which object of the match it shows.</summary>
public interface ILinkedSceneObject
{
    void Register(NetworkComponent component);
}
