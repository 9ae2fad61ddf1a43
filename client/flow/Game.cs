using Borvane.Client.Flow.Matchmaking;
using Borvane.Client.Progression;

namespace Borvane.Client.Flow;

/// <summary>Lives as long as the program, and tidies up after it.</summary>
public sealed class Game : Singleton<Game>
{
    protected override void Destroyed()
    {
        if (HasInstance && Instance == this)
        {
            Log.Info("[Game] Cleaning Up");
            if (ServiceLocator.TryResolve<IPlayerSessionModel>(out var player))
                player.CleanUp();

            if (ServiceLocator.TryResolve<IMatchmakingApi>(out var matchmaking))
                matchmaking.Cleanup();
        }

        base.Destroyed();
    }
}
