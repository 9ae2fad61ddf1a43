using Borvane.Client.Match.Texts;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Items;

namespace Borvane.Client.Match.Pickups;

/// <summary>Names the weapon at which the player stands, and for a moment the one that he has just picked up.</summary>
public sealed class PickupReadout : Component
{
    private const float Seconds = 1.6f;

    private PlayerManager players = null!;
    private IWeaponUiRepository weapons = null!;
    private CollectibleData? collected;
    private float shownFor;

    protected override void Started()
    {
        players = ServiceLocator.Resolve<PlayerManager>();
        weapons = World.Assets.Get<WeaponUiRepository>("weapon_texts");
        players.OnCollectedCollectible.Listen(this, thing => (collected, shownFor) = (thing, Seconds));
    }

    protected override void Update()
    {
        shownFor -= World.Clock.Delta;
        if (players.OnCollectingCollectible.Value is { } reached)
            Write(reached.CollectibleData, "weapon_ui_pickup", reached.CanBeCollected);
        else if (shownFor > 0)
            Write(collected, "weapon_ui_obtained", isLit: true);
    }

    private void Write(CollectibleData? thing, string label, bool isLit)
    {
        if (thing?.Ability is not WeaponAbilityScriptableObject weapon || !weapons.TryGetValue(weapon.Id, out var shown))
            return;

        var screen = World.View.Screen;
        var words = World.Translations;
        var place = new Vector2(screen.Size.X / 2, 236);
        screen.Write(words[shown.WeaponName], place, 24, weapons.GetWeaponColour(weapon.WeaponRarity).WithOpacity(isLit ? 1 : 0.5f), TextAlign.Center);
        if (isLit)
            screen.Write(words[label], place + new Vector2(0, 28), 16, align: TextAlign.Center);
    }
}
