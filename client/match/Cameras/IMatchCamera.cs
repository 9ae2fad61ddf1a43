namespace Borvane.Client.Match.Cameras;

/// <summary>A camera that follows a character through a match, from Initialize to Cleanup.</summary>
public interface IMatchCamera
{
    void Initialize();

    void Cleanup();
}
