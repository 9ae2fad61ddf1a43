using Borvane.Game.Core;

namespace Borvane.Client.Ui.Look;

/// <summary>A glow in a rarity's colour, behind an item that is shown large.</summary>
public sealed class RarityGlow : Widget
{
    public Rarity Rarity { get; set; }

    protected override void Draw(ScreenText screen)
    {
        var size = Area.Size * new Vector2(0.7f, 0.5f);
        var color = RarityColors.Of(Rarity).Middle.WithOpacity(0.55f);
        screen.Add(new(ScreenItemKind.Box, Area.Middle, size) { Corner = size.Y / 2, Color = color, LowColor = color, Soft = size.Y * 0.9f });
    }
}
