using Borvane.Client.Flow.State;
using Borvane.Game.Core;
using Borvane.Game.Match;
using WQZ.Audio;

namespace Borvane.Client.Av;

/// <summary>Chooses the music: one for the menu, one for matchmaking, none in a match, and one for its last circle.</summary>
public sealed class GameMusic : Component
{
    private int lastRound;

    private bool IsLastCircle => ServiceLocator.TryResolve<IShrinkingRing>(out var ring) && ring.Round.Value >= lastRound;

    /// <summary>Whether the client searches for a match and no server has answered yet.</summary>
    private static bool IsSeeking => ServiceLocator.TryResolve<IClientStateMachine>(out var client)
        && client.State.Value is ClientState.Matchmaking or ClientState.Connecting or ClientState.Connected or ClientState.Restart;

    protected override void Started() => lastRound = World.Assets.Get<ShrinkingSafeZoneConfigList>("safe_zone").ShrinkingSafeZoneConfigs.Count;

    protected override void Update()
    {
        var music = BgmManager.Instance;
        switch (ServiceLocator.Resolve<MatchSessionModel>().MatchState.Value)
        {
            case ServerMatchState.None when IsSeeking:
                music.PlayMatchmakingMusic();
                break;
            case ServerMatchState.None:
                music.PlayMenuMusic();
                break;
            case ServerMatchState.WaitingForPlayers or ServerMatchState.MatchMaking or ServerMatchState.AllocateBots:
                music.PlayMatchmakingMusic();
                break;
            case ServerMatchState.InGame when IsLastCircle:
                music.PlayMatchMusic();
                break;
            default:
                music.Stop(clearActiveMusic: true);
                break;
        }
    }
}
