using Borvane.Game.Character;

namespace Borvane.Client.Match.Cameras;

/// <summary>Keeps the character that the player watches in the middle.</summary>
public sealed class SpectateCamera : Component, IMatchCamera
{
    private PlayerManager? playerManager;

    public required VirtualCamera MatchCamera { get; init; }

    public void Initialize()
    {
        IsEnabled = MatchCamera.IsEnabled = true;
        ServiceLocator.TryResolve(out playerManager);
    }

    public void Cleanup()
    {
        IsEnabled = MatchCamera.IsEnabled = false;
        playerManager = null;
    }

    protected override void LateUpdate()
    {
        if (playerManager?.TrackedEntity.Value is { } tracked)
            Position = tracked.Position;
    }
}
