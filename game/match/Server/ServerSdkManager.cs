namespace Borvane.Game.Match;

/// <summary>The match server's side of the service that hosts it.</summary>
public sealed class ServerSdkManager
{
    public ServerSdkManager() => World.Current.Log.Info("GameLift Server is healthy");
}
