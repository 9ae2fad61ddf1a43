using Borvane.Animation;
using Borvane.Animation.Generated;
using Borvane.Client.Match.Characters;
using Borvane.Client.Match.Readouts;
using Borvane.Client.Match.Texts;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Choice;

/// <summary>A hero who can be chosen, with a plate before his feet. Whoever is marked steps forward.</summary>
public sealed class HeroOnStage : Component
{
    private const float Step = 0.4f;

    private static readonly Vector2 PlateSize = new(190, 62);
    private static readonly Color Back = new(16, 20, 36, 200);
    private static readonly Color Edge = new(120, 130, 160, 170);
    private static readonly Color Marked = Color.Hex(0xFFC24D);
    private static readonly Color Class = Color.Hex(0xB9C2DC);

    private string key = "";
    private HeroClassClient heroClass = null!;
    private float forward;

    public required CharacterItemData Hero { get; init; }

    public required Key Key { get; init; }

    public bool IsMarked { get; set; }

    /// <summary>His move, and what the perks do that he brings along.</summary>
    public string Skills { get; private set; } = "";

    private Vector2 Plate
    {
        get
        {
            var seen = World.View.MainCamera!.WorldToViewport(Object.Parent!.ToWorld(Object.LocalPosition with { Z = 0 }));
            return new(seen.X * World.View.Screen.Size.X, 104);
        }
    }

    /// <summary>Whether the pointer is at him: all above and below him is his.</summary>
    public bool IsPointedAt => World.View.MainCamera is not null && MathF.Abs(World.View.Screen.Pointer.X - Plate.X) < PlateSize.X / 2;

    protected override void Created()
    {
        key = $"{Key - Key.D0}";
        heroClass = World.Assets.Get<HeroClassClientRepository>("hero_class_texts")[Hero.HeroClass];
        var abilities = World.Assets.Get<AbilityUiRepository>("ability_texts");
        var moves = new List<DropTableItemProbability>();
        Hero.HeroAbilityDropTable?.GetDropTableItemProbabilities(moves, 1);
        Skills = string.Join(" · ", moves.Select(move => move.ItemData.NameLocalizationKey)
            .Concat(StarterLoadOut.PerksOf(Hero).Select(perk => ((PerkUiData)abilities[perk.AbilityId.Id]).BeforeUpgradeLocalizationKey))
            .Select(term => World.Translations[term]));
        Object.Layer = Layer.Character;
        Object.LocalRotation = Rotations.Look(-Vector3.UnitZ);
        Object.Add(new ModelView { Model = Heroes.FindCloseUp(Hero.CharacterId.Id)!, IsOutlined = true });
        Object.Add(new Animator { Controller = CharacterAnimations.Menu });

        // Before, the camera may still look at where the player was.
        World.ViewUpdates.Listen(this, _ => ShowPlate());
    }

    protected override void Enabled() => Get<Animator>()?.SetTrigger(MenuCharacterAnimatorParameterHash.ANIMATOR_TRIGGER_PARAM_TRIGGER_STAND);

    protected override void Update()
    {
        forward += ((IsMarked ? 1 : 0) - forward) * (1 - MathF.Exp(-10 * World.Clock.Delta));
        Object.LocalPosition = Object.LocalPosition with { Z = -Step * forward };
    }

    private void ShowPlate()
    {
        if (!IsActiveAndEnabled || World.View.MainCamera is null)
            return;

        var screen = World.View.Screen;
        var words = World.Translations;
        var place = Plate;
        screen.Box(place, PlateSize, 10, Back, IsMarked ? Marked : Edge, IsMarked ? 3 : 1.5f);
        KeyCap.Show(screen, place + new Vector2(24 - PlateSize.X / 2, 0), key);
        var text = place + new Vector2(48 - PlateSize.X / 2, 0);
        screen.Write(words[Hero.NameLocalizationKey], text + new Vector2(0, 4), 23);
        screen.Write(words[heroClass.TitleLocalizationKey], text - new Vector2(0, 18), 15, Class);
    }
}
