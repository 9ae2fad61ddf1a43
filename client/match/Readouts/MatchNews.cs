using System.Globalization;
using Borvane.Client.Av;
using Borvane.Client.Flow;
using Borvane.Client.Match.Entrance;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Client.Match.Readouts;

/// <summary>Says in words and sounds how full the lobby is, when the match starts, and how the player placed; then a key leads on.</summary>
public sealed class MatchNews : Component
{
    private static readonly Color Gold = Color.Hex(0xFFC24D);

    private MatchSessionModel session = null!;
    private MatchMakingModel lobby = null!;
    private MatchEntrance entrance = null!;
    private ControlNames keys = null!;

    protected override void Started()
    {
        session = ServiceLocator.Resolve<MatchSessionModel>();
        lobby = ServiceLocator.Resolve<MatchMakingModel>();
        entrance = Get<MatchEntrance>()!;
        keys = new ControlNames(World);
        session.MatchState.Where(state => state == ServerMatchState.MatchFound).Listen(this, _ => Cue.MatchFound.Play());
        session.MatchStartCountdown.Skip(1).Listen(this, Count);
        session.ResultPosition.Where(place => place > 0).Listen(this, place => (place == 1 ? Cue.Victory : Cue.Defeat).Play());
    }

    protected override void Update()
    {
        if (!entrance.IsUnderWay)
            return;

        if (session.ResultPosition.Value > 0)
            ShowPlace(session.ResultPosition.Value);
        else
            ShowWayThere();
    }

    /// <summary>Three, two, one; below 0 nobody counts yet.</summary>
    private static void Count(int seconds)
    {
        if (seconds == 0)
            Cue.Go.Play();
        else if (seconds is > 0 and <= 3)
            Cue.Count.Play();
    }

    private void ShowWayThere()
    {
        var words = World.Translations;
        switch (session.MatchState.Value)
        {
            case ServerMatchState.WaitingForPlayers or ServerMatchState.MatchMaking or ServerMatchState.AllocateBots:
                Show(
                    ($"{words["match_making_label_waiting"]}: {lobby.PlayersMatched.Value} / {lobby.MaxPlayerCount.Value}", 26, Color.White),
                    (StartsIn(lobby.MatchMakingCountdown.Value), 20, Gold));
                break;
            case ServerMatchState.Loading or ServerMatchState.MatchFound:
                Show((words["match_found_label"], 30, Gold));
                break;
            case ServerMatchState.Starting when session.MatchStartCountdown.Value > 0:
                Show((StartsIn(session.MatchStartCountdown.Value), 30, Gold));
                break;
        }
    }

    private string StartsIn(int seconds) =>
        World.Translations["match_making_timer"].Replace("{[TIME_REMAINING]}", seconds.ToString(CultureInfo.InvariantCulture));

    private void ShowPlace(int place)
    {
        var words = World.Translations;
        Show(
            (words[place == 1 ? "ui_post_match_victory_status" : "spectate_died_title"], 30, Gold),
            ($"{words["ui_post_match_finished"]} {place} / {session.TotalPlayersInMatch.Value}", 24, Color.White),
            ($"{words["btn_play"]}: {keys[InputAction.UISubmit]}", 18, Color.White));
        if (World.Input.Keyboard.IsPressed(Key.Enter) || ServiceLocator.Resolve<ActionMap<InputAction>>().Buttons.IsPressed(InputAction.UISubmit))
            entrance.Leave();
    }

    private void Show(params ReadOnlySpan<(string Text, float Size, Color Color)> lines) =>
        Banner.Show(World.View.Screen, World.View.Screen.Size.Y - 190, lines);
}
