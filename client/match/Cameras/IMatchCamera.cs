namespace Borvane.Client.Match.Cameras;

/// <summary>Follows somebody through a match while it is his turn.</summary>
public interface IMatchCamera
{
    void Initialize();

    void Cleanup();
}
