using Borvane.Client.Match.Texts;
using Borvane.Client.Match.Weapons;
using Borvane.Game.Combat;
using Borvane.Game.Items;
using WQZ.Audio;

namespace Borvane.Client.Match.Pickups;

/// <summary>The pooled templates that show pickups: larger than life, turned to the camera, on a ring of light.</summary>
public static class PickupTemplates
{
    private const float WeaponSize = 1.5f;

    // Its side to the camera, its barrel to the right and a little up.
    private static readonly Quaternion WeaponTurn = Rotations.Look(new(1, 0.18f, 0.3f), new(0, 0.55f, 0.84f));

    public static IReadOnlyList<Template> All { get; } =
    [
        .. from family in Guns.FamilyNames
           from rarity in Enum.GetValues<WeaponRarity>()
           select Make($"{family}_{rarity.ToString().ToLowerInvariant()}", look => AddWeapon(look, family, rarity)),
        .. Supplies.All.Select(supply => Make(supply.Name, look => AddSupply(look, supply))),
    ];

    private static Template Make(string look, Action<SceneObject> build) => new(CollectibleTemplates.VisualOf(look), build);

    private static void AddWeapon(SceneObject look, string family, WeaponRarity rarity)
    {
        var model = Guns.Find(family, rarity)!;
        var color = World.Current.Assets.Get<WeaponUiRepository>("weapon_texts").GetWeaponColour(rarity);
        var thing = Add(look, model, color, "pickup", glow: rarity == WeaponRarity.Normal ? 0.16f : 0.34f);
        thing.LocalScale = new(WeaponSize);
        thing.LocalRotation = WeaponTurn;

        // The model's origin is its grip, but its centre belongs over the ring.
        thing.LocalPosition -= Vector3.Transform(model.Meshes[0].Center * WeaponSize, WeaponTurn);
    }

    private static void AddSupply(SceneObject look, Supply supply) => Add(look, supply.Model, supply.Color, supply.Sound, glow: 0.22f);

    private static SceneObject Add(SceneObject look, Model model, Color color, string sound, float glow)
    {
        look.Add(new GroundMark { Radius = 0.7f, Fill = color.WithOpacity(glow), Edge = color.WithOpacity(0.9f), EdgeWidth = 0.07f });
        look.Add(new CollectibleView { Color = color, OnCollectedSfx = World.Current.Assets.Get<AudioPlayerScriptableObject>(sound) });
        var thing = look.AddChild("thing");
        thing.LocalPosition = new(0, 0.45f, 0);
        thing.Add(new ModelView { Model = model, IsOutlined = true });
        return thing;
    }
}
