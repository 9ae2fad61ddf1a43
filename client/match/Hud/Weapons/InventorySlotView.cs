using Borvane.Client.Ui.Look;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Hud;

/// <summary>A numbered slot for a weapon. It is larger and framed while it is selected.</summary>
public sealed class InventorySlotView : Widget
{
    private static readonly Vector2 Small = new(128, 64);
    private static readonly Vector2 Large = new(170, 88);

    private Tween selectedAnimation = null!;
    private float grown;
    private ModelPicture? itemIcon;
    private RarityColors? rarityBackground;
    private bool isAmmoShown;

    public int CurrentAmmo { get; private set; }

    public int MaxAmmo { get; private set; }

    public bool IsSelected { get; private set; }

    public bool IsReloadTextShown { get; private set; }

    public Color AmmoColor { get; private set; } = Color.White;

    /// <summary>Whether the ammunition is known and shown.</summary>
    public bool IsAmmoShown => isAmmoShown;

    public WeaponAbilityScriptableObject? Weapon { get; private set; }

    /// <summary>Shows another weapon, and no ammunition until that is known.</summary>
    public void SetData(WeaponAbilityScriptableObject? weapon)
    {
        if (weapon == Weapon)
            return;

        Weapon = weapon;
        isAmmoShown = false;
        itemIcon = WeaponLook.PictureOf(weapon);
        rarityBackground = weapon is null ? null : WeaponLook.ColorsOf(weapon.WeaponRarity);
    }

    public void UpdateAmmoText(bool enable, int current, int max)
    {
        isAmmoShown = enable;
        CurrentAmmo = current;
        MaxAmmo = max;
    }

    public void UpdateReloadText(bool isShown) => IsReloadTextShown = isShown;

    public void UpdateAmmoColorText(Color color) => AmmoColor = color;

    public void OnSelectSlot(bool isSelected)
    {
        IsSelected = isSelected;
        if (isSelected)
            selectedAnimation.PlayForwards();
        else
            selectedAnimation.PlayBackwards();
    }

    protected override void Created()
    {
        selectedAnimation = new(this, 0.14f, part => grown = part, Ease.Out);
        Update();
    }

    protected override void Update()
    {
        var size = Vector2.Lerp(Small, Large, grown) * (MatchHud.IsNarrow(World) ? 0.75f : 1);
        (Width, Height) = (size.X, size.Y);
    }

    protected override void Draw(ScreenText screen)
    {
        const float corner = 14;
        var area = Area;
        screen.Shade(area, corner, 4);
        if (rarityBackground is null)
            screen.Box(area.Middle, area.Size, corner, Palette.Plate.WithOpacity(0.7f), Palette.Ink, 3, lowColor: Palette.PlateLow.WithOpacity(0.8f));
        else
            WeaponLook.DrawBack(screen, area, corner, rarityBackground);

        if (itemIcon is not null)
            screen.Show(itemIcon, area.Middle + new Vector2(0, IsSelected ? 4 : 0), new Vector2(2, 1) * area.Size.Y * (IsSelected ? 0.95f : 1));

        if (IsReloadTextShown)
            screen.Print(World.Translations["reloading"], new(area.Middle.X, area.Low.Y + 19), 18);
        else if (isAmmoShown)
            DrawAmmo(screen, area);

        if (IsSelected)
            screen.Box(area.Middle, area.Size + new Vector2(10), corner + 5, Color.Clear, Palette.Honey, 4);
    }

    private void DrawAmmo(ScreenText screen, in Area area)
    {
        var (size, small) = area.Size.Y > Small.Y ? (30f, 18f) : (20f, 14f);
        var most = Numerals.Of(MaxAmmo);
        var right = new Vector2(area.High.X - 11, area.Low.Y + 10 + size * 0.33f);
        var low = right - new Vector2(0, (size - small) * 0.33f);
        screen.Print(most, low, small, rim: 2, align: TextAlign.Right);
        right.X -= screen.Measure(most, small, TextFace.Display) + 1;
        screen.Print("/", low with { X = right.X }, small, rim: 2, align: TextAlign.Right);
        right.X -= screen.Measure("/", small, TextFace.Display) + 1;
        screen.Print(Numerals.Of(CurrentAmmo), right, size, AmmoColor, align: TextAlign.Right);
    }
}
