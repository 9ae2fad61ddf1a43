using Borvane.Game.Character;

namespace Borvane.Client.Match.Cameras;

/// <summary>Switches between the camera for the player's own character and the one for spectating.</summary>
public sealed class CameraManager : Component
{
    public required PlayerCamera PlayerCamera { get; init; }

    public required SpectateCamera SpectateCamera { get; init; }

    protected override void Started()
    {
        var players = ServiceLocator.Resolve<PlayerManager>();
        players.PlayerEntity.WhereNotNull().Listen(this, _ => Change(PlayerCamera, SpectateCamera));
        players.SpectatorEntity.WhereNotNull().Listen(this, _ => Change(SpectateCamera, PlayerCamera));
    }

    private static void Change(IMatchCamera to, IMatchCamera from)
    {
        to.Initialize();
        from.Cleanup();
    }
}
