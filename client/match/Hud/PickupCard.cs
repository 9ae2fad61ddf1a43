using Borvane.Client.Match.Texts;
using Borvane.Client.Ui.Look;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Items;

namespace Borvane.Client.Match.Hud;

/// <summary>Shows the weapon at the player's feet, and for a moment the one that was just picked up.</summary>
public sealed class PickupCard : Widget
{
    private const float Seconds = 1.6f;
    private const float CardHeight = 64;
    private const float PictureWidth = 130;
    private const float NameSize = 22;

    private static readonly string[] Stars = [Icons.Star, Icons.Star + Icons.Star, Icons.Star + Icons.Star + Icons.Star];

    private PlayerManager players = null!;
    private IWeaponUiRepository weapons = null!;
    private CollectibleData? collected;
    private float shownFor;

    private WeaponAbilityScriptableObject? Shown =>
        (players.OnCollectingCollectible.Value?.CollectibleData ?? (shownFor > 0 ? collected : null))?.Ability as WeaponAbilityScriptableObject;

    protected override void Started()
    {
        players = ServiceLocator.Resolve<PlayerManager>();
        weapons = World.Assets.Get<WeaponUiRepository>("weapon_texts");
        players.OnCollectedCollectible.Where(thing => thing?.Ability is WeaponAbilityScriptableObject)
            .Listen(this, thing =>
            {
                collected = thing;
                shownFor = Seconds;
            });
    }

    protected override void Update()
    {
        shownFor -= World.Clock.Delta;

        // Without a weapon it takes no room.
        Height = Shown is null ? 0 : CardHeight;
    }

    protected override void Draw(ScreenText screen)
    {
        if (players is null || Shown is not { } weapon || !weapons.TryGetValue(weapon.Id, out var shown))
            return;

        var reached = players.OnCollectingCollectible.Value;
        var isLit = reached is null or { CanBeCollected: true };
        var term = reached is null ? "weapon_ui_obtained" : "weapon_ui_pickup";
        var colors = WeaponLook.ColorsOf(weapon.WeaponRarity);
        var name = World.Translations[shown.WeaponName];
        var stars = Stars[WeaponLook.StarsOf(weapon.WeaponRarity) - 1];
        var nameWidth = screen.Measure(name, NameSize, TextFace.Display);
        var size = new Vector2(PictureWidth + nameWidth + stars.Length * 19 + 44, CardHeight);
        var area = new Area(Area.Middle - size / 2, size);
        screen.Group(area.Middle, isLit ? 1 : 0.6f);
        Plate.Glass.Draw(screen, area);
        var picture = new Area(area.Low, new(PictureWidth, size.Y));
        WeaponLook.DrawBack(screen, picture, 16, colors);
        if (WeaponLook.PictureOf(weapon) is { } gun)
            screen.Show(gun, picture.Middle, new Vector2(2, 1) * 54);

        var left = picture.High.X + 14;
        if (isLit)
            screen.Print(World.Translations[term], new(left, area.Middle.Y + 14), 16, colors.Letters, rim: 0, align: TextAlign.Left);
        else
            screen.Sign(Icons.Close, new(left + 8, area.Middle.Y + 15), 20, Palette.Tile, rim: 0);

        screen.Print(name, new(left, area.Middle.Y - 10), NameSize, align: TextAlign.Left);
        screen.Sign(stars, new(left + nameWidth + 8 + stars.Length * 9.5f, area.Middle.Y - 9), 19, Palette.Honey);
        screen.EndGroup();
    }
}
