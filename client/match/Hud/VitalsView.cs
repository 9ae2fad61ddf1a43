using Borvane.Client.Ui.Look;
using Borvane.Game.Character;

namespace Borvane.Client.Match.Hud;

/// <summary>Shows the player's armour and health in numbers and as bars, with what was just lost.</summary>
public sealed class VitalsView : Widget
{
    private const float ArmourHeight = 30;
    private const float HealthHeight = 36;
    private const float Gap = 5;

    /// <summary>At this share of health or less the bar warns: one or two hits may kill.</summary>
    private const float Low = 0.3f;

    private static readonly BarSkin Armour = new(Color.Hex(0xB4E6FF), Palette.Sky, Color.Hex(0x2D83D6));
    private static readonly BarSkin Health = new(Color.Hex(0xD0FF9E), Palette.Leaf, Color.Hex(0x49AB37));
    private static readonly BarSkin LowHealth = new(Color.Hex(0xFFB9A0), Palette.Tile, Color.Hex(0xC93524));
    private static readonly BarSkin Lost = new(Palette.Cream, Palette.Cream, Palette.Cream);

    private readonly NumberPair health = new("{0} / {1}");
    private readonly NumberPair armour = new("{0} / {1}");
    private Telegraph healthTelegraph;
    private Telegraph armourTelegraph;
    private PlayerManager players = null!;

    public VitalsView() => Height = ArmourHeight + HealthHeight + Gap;

    protected override void Started()
    {
        players = ServiceLocator.Resolve<PlayerManager>();
        players.PlayerEntity.Listen(this, _ => (healthTelegraph, armourTelegraph) = (default, default));
    }

    protected override void Update() => Width = MatchHud.IsNarrow(World) ? 200 : 300;

    protected override void Draw(ScreenText screen)
    {
        // Until the server has sent the hero's values, health would be shown as 0.
        if (players?.PlayerEntity.Value is not { MaxHealth.Value: > 0 } player)
            return;

        var low = Area.Low;
        var isLow = player.HealthPercentage <= Low;
        var healthArea = new Area(low, new(Area.Size.X, HealthHeight));
        if (isLow && player.IsAlive.Value)
            Warn(screen, healthArea);

        Show(screen, healthArea, Icons.Favorite, player.Health.Value, player.MaxHealth.Value, isLow ? LowHealth : Health, ref healthTelegraph, health);
        var armourArea = new Area(low + new Vector2(0, HealthHeight + Gap), new(Area.Size.X, ArmourHeight));
        Show(screen, armourArea, Icons.Shield, player.Armour.Value, player.MaxArmour.Value, Armour, ref armourTelegraph, armour);
    }

    private void Show(ScreenText screen, in Area area, string icon, float present, float most, BarSkin skin, ref Telegraph telegraph, NumberPair numbers)
    {
        var part = most > 0 ? Math.Clamp(present / most, 0, 1) : 0;
        telegraph.Follow(part, World.Clock.Delta);
        screen.Shade(area, 12, 3);
        Lost.Draw(screen, area, MathF.Max(part, telegraph.Part));
        skin.Fill(screen, area, part);

        // Damage may leave less than 0, and a character with half a point left is still alive: never show 0 then.
        screen.Print(numbers.Write((int)MathF.Ceiling(MathF.Max(present, 0)), (int)MathF.Ceiling(most)), area.Middle, area.Size.Y * 0.6f);
        screen.Sign(icon, new(area.Low.X + 20, area.Middle.Y + 1), area.Size.Y * 0.62f);
    }

    private void Warn(ScreenText screen, in Area area)
    {
        var strength = 0.5f + 0.5f * (float)Math.Sin(World.Clock.Time * 7);
        var around = area.Grow(14);
        var color = Palette.Tile.WithOpacity(0.75f * strength);
        screen.Add(new(ScreenItemKind.Box, around.Middle, around.Size) { Corner = 20, Color = color, LowColor = color, Soft = 18 });
    }
}
