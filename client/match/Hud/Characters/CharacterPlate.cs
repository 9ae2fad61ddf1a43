using Borvane.Client.Ui.Look;
using Borvane.Game.Character;

namespace Borvane.Client.Match.Hud;

/// <summary>
/// The name of a character, with bars for health and armour. What was just lost stays visible for a moment, and broken armour
/// flies off in pieces.
/// </summary>
public sealed class CharacterPlate : Widget
{
    public const float BarWidth = 80;

    private const float NameSize = 16;

    /// <summary>Wider names get smaller letters, so that they don't hide the fight.</summary>
    private const float WidestName = 230;

    private const float BarHeight = 9;
    private const float BreakSeconds = 0.6f;
    private const int Splinters = 7;

    private static readonly Color Hollow = Color.Hex(0x12172A).WithOpacity(0.85f);
    private static readonly Color Lost = Color.Hex(0xFFF1D2);

    private Telegraph healthTelegraph;
    private Telegraph armourTelegraph;
    private string named = "";

    /// <summary>The name in the order in which its letters are drawn.</summary>
    private string name = "";
    private float letterSize = NameSize;
    private bool isFriend;
    private float brokenFor = BreakSeconds;

    public CharacterPlate()
    {
        Width = BarWidth;
        Height = NameSize + BarHeight * 2 + 14;
    }

    /// <summary>Whether it shows the bars as well as the name.</summary>
    public bool HasBars { get; set; } = true;

    /// <summary>0 to 1.</summary>
    public float Health { get; private set; }

    /// <summary>0 to 1. There is no bar at 0.</summary>
    public float Armour { get; private set; }

    internal void Begin(PlayerEntity player)
    {
        (Health, Armour) = PartsOf(player);
        healthTelegraph.Begin(Health);
        armourTelegraph.Begin(Armour);
        brokenFor = BreakSeconds;
    }

    internal void BreakArmour() => brokenFor = 0;

    internal void Read(PlayerEntity player, bool isFriend, float delta)
    {
        this.isFriend = isFriend;
        if (player.PlayerName.Value != named)
        {
            name = ReadingOrder.Write(named = player.PlayerName.Value ?? "");
            letterSize = NameSize * MathF.Min(1, WidestName / World.View.Fonts.Measure(name, NameSize, TextFace.Text));
        }

        (Health, Armour) = PartsOf(player);
        healthTelegraph.Follow(Health, delta);
        armourTelegraph.Follow(Armour, delta);
        brokenFor += delta;
    }

    protected override void Draw(ScreenText screen)
    {
        var middle = Area.Middle.X;
        var low = Area.Low.Y + 12;
        if (HasBars)
        {
            DrawBar(screen, new(middle, low), Health, healthTelegraph.Part, isFriend ? Palette.Leaf : Palette.Tile);
            low += BarHeight;
            if (Armour > 0 || armourTelegraph.Part > 0)
            {
                DrawBar(screen, new(middle, low), Armour, armourTelegraph.Part, Palette.Sky);
                low += BarHeight;
            }

            if (brokenFor < BreakSeconds)
                DrawSplinters(screen, new(middle, low - BarHeight));
        }

        screen.Add(new(ScreenItemKind.Text, new(middle, low + 1), new(letterSize))
        {
            Text = name, Color = Color.White, RimWidth = 2, Align = TextAlign.Center, Face = TextFace.Text,
        });
    }

    private static (float Health, float Armour) PartsOf(PlayerEntity player) => (
        player.MaxHealth.Value > 0 ? Math.Clamp(player.Health.Value / player.MaxHealth.Value, 0, 1) : 0,
        player.MaxArmour.Value > 0 ? Math.Clamp(player.Armour.Value / player.MaxArmour.Value, 0, 1) : 0);

    private static void DrawBar(ScreenText screen, Vector2 place, float part, float lost, Color color)
    {
        var size = new Vector2(BarWidth, BarHeight + 1.5f);
        screen.Box(place, size, 3.5f, Hollow, Palette.Ink, 2);
        Fill(lost, Lost);
        Fill(part, color);

        void Fill(float filled, Color paint)
        {
            var inner = new Vector2((size.X - 4) * filled, size.Y - 4);
            if (inner.X >= 1)
                screen.Box(new(place.X - (size.X - 4 - inner.X) / 2, place.Y), inner, 1.5f, paint);
        }
    }

    private void DrawSplinters(ScreenText screen, Vector2 place)
    {
        var part = brokenFor / BreakSeconds;
        var way = Ease.Out(part);
        for (var i = 0; i < Splinters; i++)
        {
            var side = i / (Splinters - 1f) * 2 - 1;
            var at = place + new Vector2(side * (BarWidth / 2 + 26 * way), (14 + i % 3 * 8) * way - 34 * part * part);
            screen.Box(at, new(11, 6), 1, Palette.Sky.WithOpacity(1 - part), Palette.Ink.WithOpacity(1 - part), 1.2f, turn: side * 260 * way);
        }
    }
}
