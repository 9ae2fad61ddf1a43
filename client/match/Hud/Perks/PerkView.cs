using Borvane.Client.Ui.Look;

namespace Borvane.Client.Match.Hud;

/// <summary>The icon of a perk, lit while the perk has an effect.</summary>
public sealed class PerkView : Widget
{
    private const float Size = 40;

    private string icon = "";
    private bool isLit;

    public PerkView() => Width = Height = Size;

    public bool IsLit => isLit;

    public void UpdateView(CompositeDisposable disposables, PerkViewModel perkViewModel)
    {
        perkViewModel.PerkIcon.Listen(this, disposables, sign => icon = sign);
        perkViewModel.HasEffectActiveCondition.Listen(this, disposables, isShown => Object.IsActive = isShown);
        perkViewModel.IsPerkEffectActive.Listen(this, disposables, isActive => isLit = isActive);
    }

    protected override void Draw(ScreenText screen)
    {
        var area = Area;
        screen.Shade(area, 11, 3);
        if (isLit)
            screen.Box(area.Middle, area.Size, 11, Palette.Honey, Palette.Ink, 3, lowColor: Color.Hex(0xF29A16));
        else
            screen.Box(area.Middle, area.Size, 11, Palette.Plate.WithOpacity(0.92f), Palette.PlateRim, 2, lowColor: Palette.PlateLow.WithOpacity(0.92f));

        screen.Sign(icon, area.Middle, 26, isLit ? Palette.Ink : Palette.Soft, rim: 0);
    }
}
