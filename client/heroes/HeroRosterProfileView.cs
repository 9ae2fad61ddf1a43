using Borvane.Client.Inventory;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Heroes;

/// <summary>Shows a hero in a cell, with the icon of its class.</summary>
public sealed class HeroRosterProfileView : InventoryItemView
{
    public required Label ClassIcon { get; init; }

    public override void UpdateView(InventoryItemViewModel cell)
    {
        base.UpdateView(cell);
        if (cell is HeroRosterProfileViewModel hero)
            ClassIcon.Text = Icons.Named(hero.ClassIcon);
    }
}

/// <summary>Adds cells with heroes.</summary>
public static class HeroCellParts
{
    /// <summary>The space around the picture of a cell.</summary>
    private const float Rim = 5;

    private const float SignSize = 36;

    private static readonly Plate SignBack = new() { Color = Palette.Ink, Rim = Color.White.WithOpacity(0.33f), RimWidth = 2, Corner = 11 };

    /// <param name="size">For a hero it should be a little higher than wide.</param>
    public static HeroRosterProfileView AddHeroView(this Widget into, Vector2 size)
    {
        var cell = into.AddCell(size.X);
        cell.Button.Height = size.Y;

        var portrait = cell.Button.Object.GetInChildren<Picture>()!;
        portrait.Width = size.X - Rim * 2;
        portrait.Height = size.Y - Rim * 2;
        portrait.Corner = 11;
        var sign = cell.Button.Add(new Stack { Width = SignSize, Height = SignSize, Anchor = At.TopLeft, Offset = new(9, -9), Skin = SignBack }, "class");
        var icon = sign.AddIcon("", 22);
        icon.RimWidth = 0;
        return cell.Button.Object.Add(new HeroRosterProfileView { Cell = cell, ShowQuantity = false, ClassIcon = icon });
    }
}
