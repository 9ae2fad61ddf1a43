using Borvane.Client.Av;
using Borvane.Client.Match.Readouts;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Client.Match;

/// <summary>Says when the ring closes in, loudly when it is soon, and darkens the screen's edge for whoever stands in the storm.</summary>
public sealed class ShrinkingRingPanelView : Component
{
    private const int Shades = 20;

    private static readonly Color Calm = Color.White.WithOpacity(0.9f);
    private static readonly Color Alarm = Color.Hex(0xFF9CEB);

    private IShrinkingRing ring = null!;
    private PlayerManager players = null!;
    private IReadOnlyReactiveProperty<ServerMatchState> matchState = null!;
    private string name = "";
    private string announcement = "";
    private string roundText = "";
    private string secondsText = "";
    private int secondsShown = -1;
    private int warnedRound;
    private float warning;

    public float SecondsBeforeShrinkAnnouncement { get; init; } = 10;

    /// <summary>Seconds for which it still says so once the ring closes in.</summary>
    public float DisplayTime { get; init; } = 3;

    protected override void Started()
    {
        ring = ServiceLocator.Resolve<IShrinkingRing>();
        players = ServiceLocator.Resolve<PlayerManager>();
        matchState = ServiceLocator.Resolve<MatchSessionModel>().MatchState;
        name = World.Translations["shrinking_ring_name"];
        announcement = World.Translations["ui_popup_shrinking_ring_shrinking_announcement"];
        ring.Round.Listen(this, round =>
            roundText = World.Translations["ui_popup_shrinking_ring_shrink_number"].Replace("{[SHRINK_ROUND]}", $"{round}"));
    }

    protected override void Update()
    {
        if (ring.Round.Value == 0 || matchState.Value != ServerMatchState.InGame || players.PlayedOrWatched is not { } player)
            return;

        ShowCountdown(ring.TimeTillShrink.Value);
        var isInStorm = player.IsAlive.Value && !ring.IsPositionInSafeZone(player.Position);
        warning = Numbers.MoveTowards(warning, isInStorm ? 1 : 0, World.Clock.Delta * 3);
        if (warning > 0)
            ShowWarning();
    }

    private void ShowCountdown(float seconds)
    {
        var screen = World.View.Screen;
        var top = World.View.Screen.Size.Y - 10;
        if (seconds > SecondsBeforeShrinkAnnouncement)
            Banner.Show(screen, top, (Write(name, (int)seconds), 20, Calm));
        else if (seconds >= -DisplayTime)
            Announce(screen, top, seconds);
    }

    private void Announce(ScreenText screen, float top, float seconds)
    {
        Banner.Show(screen, top, (announcement, 26, Alarm), (seconds > 0 ? Write(roundText, (int)seconds) : roundText, 18, Calm));
        if (warnedRound != ring.Round.Value)
            Cue.RingWarning.Play();

        warnedRound = ring.Round.Value;
    }

    private string Write(string what, int seconds)
    {
        if (seconds != secondsShown)
        {
            secondsShown = seconds;
            secondsText = $"{what}: {seconds}s";
        }

        return secondsText;
    }

    /// <summary>Frames one within the other, so that the edge darkens softly. It breathes.</summary>
    private void ShowWarning()
    {
        var screen = World.View.Screen;
        var strength = warning * (0.75f + 0.25f * (float)Math.Sin(World.Clock.Time * 5));
        var shade = Color.Hex(0xB026D8).WithOpacity(0.045f * strength);
        for (var i = 1; i <= Shades; i++)
            screen.Box(screen.Size / 2, screen.Size, 0, Color.Clear, shade, i * i * 0.24f);
    }
}
