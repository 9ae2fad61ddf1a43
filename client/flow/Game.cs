using Borvane.Client.Flow.Matchmaking;
using Borvane.Client.Progression;

namespace Borvane.Client.Flow;

/// <summary>Lives as long as the program, and cleans up at its end.</summary>
public sealed class Game : Singleton<Game>
{
    /// <summary>The settings are saved regularly, because a desktop that closes ends the game without warning.</summary>
    private const float SecondsBetweenSaves = 3;

    protected override void Init() => World.Every(SecondsBetweenSaves).Listen(this, _ => World.Settings.Save());

    protected override void Destroyed()
    {
        if (IsTheOne)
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
