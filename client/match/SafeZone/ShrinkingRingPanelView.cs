using Borvane.Client.Av;
using Borvane.Client.Match.Hud;
using Borvane.Client.Ui.Look;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Client.Match;

/// <summary>
/// Shows at the top when the Ring closes in, in a large message when that is soon. A player outside the Ring gets a warning, and
/// the edges of the screen darken.
/// </summary>
public sealed class ShrinkingRingPanelView : Widget
{
    private const int Shades = 20;
    private const float Margin = 20;
    private const float CalmHeight = 44;
    private const float LoudHeight = 72;

    private static readonly Plate Violet = new()
    {
        Color = Color.Hex(0xA057EA).WithOpacity(0.94f), LowColor = Color.Hex(0x6A33BB).WithOpacity(0.96f),
        Rim = Palette.Ink, RimWidth = 3, Corner = 16, Shadow = 6,
    };

    private static readonly Color Note = Color.Hex(0xF1DCFF);

    private readonly NumberPair secondsText = new("{0}s");
    private IShrinkingRing ring = null!;
    private PlayerManager players = null!;
    private IReadOnlyReactiveProperty<ServerMatchState> matchState = null!;
    private string roundText = "";
    private int warnedRound;
    private float warning;

    public float SecondsBeforeShrinkAnnouncement { get; init; } = 10;

    /// <summary>Seconds for which the large message stays once the Ring closes in.</summary>
    public float DisplayTime { get; init; } = 3;

    private bool IsOn => ring is not null && ring.Round.Value > 0 && matchState.Value == ServerMatchState.InGame && players.PlayedOrWatched is not null;

    protected override void Started()
    {
        players = ServiceLocator.Resolve<PlayerManager>();
        matchState = ServiceLocator.Resolve<MatchSessionModel>().MatchState;
        ring = ServiceLocator.Resolve<IShrinkingRing>();
        ring.Round.Listen(this, round =>
            roundText = World.Translations["ui_popup_shrinking_ring_shrink_number"].Replace("{[SHRINK_ROUND]}", $"{round}"));
    }

    protected override void Update()
    {
        if (!IsOn)
            return;

        // Spectators are in no danger.
        var isInStorm = players.PlayerEntity.Value is { IsAlive.Value: true } player && !ring.IsPositionInSafeZone(player.Position);
        warning = Numbers.MoveTowards(warning, isInStorm ? 1 : 0, World.Clock.Delta * 3);
        if (warnedRound == ring.Round.Value || !IsLoud(ring.TimeTillShrink.Value))
            return;

        warnedRound = ring.Round.Value;
        Cue.RingWarning.Play();
    }

    protected override void Draw(ScreenText screen)
    {
        if (!IsOn)
            return;

        if (warning > 0)
            DarkenEdge(screen);

        // After the last round the Ring has closed, so there is nothing to announce and no way back.
        if (ring.CurrentRadius.Value <= 0)
            return;

        var seconds = ring.TimeTillShrink.Value;
        var top = new Vector2(Area.Middle.X, Area.High.Y - Margin);
        var height = CalmHeight;
        if (IsLoud(seconds))
        {
            height = LoudHeight;
            Announce(screen, top, seconds);
        }
        else
        {
            Tell(screen, top, seconds);
        }

        if (warning > 0)
            CallBack(screen, top - new Vector2(0, height + 10));
    }

    private bool IsLoud(float seconds) => seconds <= SecondsBeforeShrinkAnnouncement && seconds >= -DisplayTime;

    private void Tell(ScreenText screen, Vector2 top, float seconds)
    {
        const float size = 20;
        var words = World.Translations[seconds > 0 ? "ui_match_ring_closes_in" : "ui_popup_shrinking_ring_shrinking_announcement"];
        var time = seconds > 0 ? secondsText.Write((int)seconds, 0) : "";
        var wordsWidth = screen.Measure(words, size, TextFace.Display);
        var width = wordsWidth + (seconds > 0 ? 64 : 0) + 62;
        var area = AreaBelow(top, width, CalmHeight);
        Plate.Glass.Draw(screen, area);
        screen.Sign(Icons.Cyclone, new(area.Low.X + 26, area.Middle.Y), 26, Palette.Storm);
        screen.Print(words, new(area.Low.X + 46, area.Middle.Y), size, align: TextAlign.Left);
        screen.Print(time, new(area.High.X - 16, area.Middle.Y), 24, align: TextAlign.Right);
    }

    private void Announce(ScreenText screen, Vector2 top, float seconds)
    {
        const float size = 23;
        var words = World.Translations["ui_popup_shrinking_ring_shrinking_announcement"];
        var area = AreaBelow(top, screen.Measure(words, size, TextFace.Display) + 142, LoudHeight);
        Violet.Draw(screen, area);
        var left = new Vector2(area.Low.X + 60, area.Middle.Y);
        if (seconds > 0)
            screen.Print(secondsText.Write((int)seconds, 0), left, 44, rim: 4);
        else
            screen.Sign(Icons.Cyclone, left, 50, rim: 3);

        screen.Print(words, new(area.Low.X + 118, area.Middle.Y + 12), size, align: TextAlign.Left);
        screen.Print(roundText, new(area.Low.X + 118, area.Middle.Y - 15), 16, Note, 1.5f, TextAlign.Left);
    }

    /// <summary>Warns a player outside the Ring.</summary>
    private void CallBack(ScreenText screen, Vector2 top)
    {
        const float size = 22;
        var words = World.Translations["ui_match_outside_ring"];
        var area = AreaBelow(top, screen.Measure(words, size, TextFace.Display) + 66, CalmHeight);
        screen.Group(area.Middle, warning, 1 + 0.03f * (float)Math.Sin(World.Clock.Time * 7));
        Violet.Draw(screen, area);
        screen.Sign(Icons.Warning, new(area.Low.X + 28, area.Middle.Y + 1), 28, Palette.Honey);
        screen.Print(words, new(area.Low.X + 50, area.Middle.Y), size, align: TextAlign.Left);
        screen.EndGroup();
    }

    private static Area AreaBelow(Vector2 top, float width, float height) => new(new(top.X - width / 2, top.Y - height), new(width, height));

    /// <summary>Draws frames inside each other, so that the edges darken gradually. Their strength pulses.</summary>
    private void DarkenEdge(ScreenText screen)
    {
        var strength = warning * (0.75f + 0.25f * (float)Math.Sin(World.Clock.Time * 5));
        var shade = Color.Hex(0xB026D8).WithOpacity(0.045f * strength);
        for (var i = 1; i <= Shades; i++)
            screen.Box(screen.Size / 2, screen.Size, 0, Color.Clear, shade, i * i * 0.24f);
    }
}
