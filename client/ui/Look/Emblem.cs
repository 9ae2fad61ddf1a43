using Borvane.Client.Match.Texts;
using Borvane.Game.Core;

namespace Borvane.Client.Ui.Look;

/// <summary>The icon of a perk. It is drawn over the picture of a medal, which is the same for all perks.</summary>
public sealed class Emblem : Widget
{
    private const float Part = 0.36f;

    private string icon = "";

    public Emblem() => Width = Height = Length.Fill;

    /// <summary>Shows the icon of a perk, and nothing for any other item.</summary>
    public void Show(ItemData? item) => icon = item is AbilityItemData { AbilityType: Protocol.Assets.AbilityType.AbilityPerk } perk
        && ServiceLocator.TryResolve<IAbilityUiRepository>(out var abilities)
        && abilities.TryGetValue(perk.AbilityId.Id, out var ability) ? Icons.Named(ability.Icon) : "";

    protected override void Draw(ScreenText screen)
    {
        if (icon.Length == 0)
            return;

        var size = Area.Size.Y * Part;
        screen.Add(new(ScreenItemKind.Text, Area.Middle - new Vector2(0, size * 0.5f), new(size))
        {
            Text = icon, Color = Color.White, RimWidth = size / 16, Align = TextAlign.Center,
        });
    }
}
