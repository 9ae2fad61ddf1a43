namespace Borvane.Game.Match;

/// <summary>Counts on the server what happens in a match.</summary>
public abstract class ServerAnalyticService
{
    /// <summary>A kind of pick-up that this match can have.</summary>
    public abstract void RegisterCollectible(string collectible);

    public abstract void CollectibleSpawn(string collectible, string location);

    public abstract void CollectibleCollected(string collectible, string location);
}
