using Borvane.Client.Flow.Matchmaking;
using Borvane.Client.Progression;

namespace Borvane.Client.Flow;

/// <summary>Lives as long as the program, and tidies up after it.</summary>
public sealed class Game : Singleton<Game>
{
    /// <summary>A desktop that closes takes the window with it, and leaves no time for a farewell.</summary>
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
