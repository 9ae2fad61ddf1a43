using Borvane.Animation;
using Borvane.Game.Abilities;
using Borvane.Game.Bots;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Items;

namespace Borvane.Game.Character;

/// <summary>Builds characters and spectators, in the same way on every peer.</summary>
public static class CharacterTemplates
{
    private const float MoverRadius = 0.4f;
    private const float HitRadius = 0.5f;
    private const float Height = 1.8f;

    public static Template Character { get; } = new("character", BuildCharacter);

    public static Template Spectator { get; } = new("spectator", spectator =>
    {
        spectator.Add(new NetworkObject());
        spectator.Add(new SpectatorEntity());
    });

    /// <summary>
    /// Components run in this order in every step: control before effects are computed. The entity starts last, after all its
    /// parts.
    /// </summary>
    private static void BuildCharacter(SceneObject character)
    {
        var settings = World.Current.Assets.Get<CharacterSettings>("character");
        character.Layer = Layer.Character;
        var visual = character.AddChild("visual");

        // Turns to the character's direction a little later than the character itself.
        var body = visual.AddChild("body");

        // On the character's forward axis: with an offset to the side, shots would miss the cursor.
        var mount = character.AddChild("mount");
        mount.LocalPosition = new(0, 1.1f, HitRadius);

        character.Add(new NetworkObject());
        character.Add(new NetworkPose());
        character.Add(new OwnerSmoothing { GraphicalRoot = visual });
        var control = character.Add(new CharacterControl
        {
            Mover = character.Add(new CapsuleMover { Radius = MoverRadius, Height = Height, Center = new(0, Height / 2, 0) }),
            MoveSpeedAttribute = settings.MovementSpeed,
            LookAtMouse = true,
        });
        var hitShape = character.Add(new CapsuleShape { Radius = HitRadius, Height = Height, Center = new(0, Height / 2, 0) });

        var attributes = character.Add(new AttributeComponent { AttributeSystemEvents = settings.AttributeEvents });
        var ability = character.Add(new AbilitySystemCharacter { AttributeComponent = attributes, ProjectileMount = mount });
        var predicted = character.Add(new AbilitySystemCharacter
        {
            AttributeComponent = character.Add(new PredictedAttributeComponent { AttributeComponent = attributes }),
            ProjectileMount = mount,
            IsPredicted = true,
        });
        character.Add(new PredictedGameplayEffectComponent { AbilitySystemCharacter = ability, PredictedAbilitySystemCharacter = predicted });

        var weapons = character.Add(new WeaponManager
        {
            ReloadAbility = settings.ReloadAbility,
            LuckAttribute = settings.Luck,
            CriticalChanceAttribute = settings.CriticalChance,
            CriticalMultiplierAttribute = settings.CriticalMultiplier,
            MaxAmmoAttribute = settings.MaxAmmo,
            DisableFiringTag = settings.DisableFiringTag,
        });
        var gadgets = character.Add(new GadgetManager { ReloadAbility = settings.ReloadGadgetAbility });
        var abilities = character.Add(new AbilityManager());
        character.Add(new ProjectileManager());
        var inventory = character.Add(new CharacterInventory
        {
            InventoryConfig = settings.InventoryConfig,
            AmmoAttribute = settings.Ammo,
            StartingWeapon = settings.StartingWeapon,
            PickUpWeaponEffect = settings.PickUpWeaponEffect,
            DisableWeaponSwapTag = settings.DisableWeaponSwapTag,
        });
        var visibility = character.Add(new CharacterVisibility
        {
            DamageEvent = settings.DamageEvent,
            ChangeToHiddenDuration = settings.ChangeToHiddenDuration,
            HitFlashDuration = settings.HitFlash,
            DelayedVisibilityChangeDuration = settings.DelayedVisibilityChange,
            CharacterVisualTargets = [visual],
            XrayObject = character.Add(new XrayObject()),
        });
        character.Add(new CharacterRollback());
        var animator = character.Add(new CharacterAnimator
        {
            NetworkAnimator = character.Add(new NetworkAnimator
            {
                Animator = body.Add(new Animator { Controller = CharacterAnimations.OneHanded }),
                OfServer = CharacterAnimator.Endings,
            }),
            ControllerSetting = CharacterAnimations.Setting,
            VisualRoot = body,
            MoveSpeedAttributeChangedEventTrigger = settings.MovementSpeedChanged,
            DamageEvent = settings.DamageEvent,
            StunVfx = settings.StunVfx,
            RegenVfx = settings.RegenVfx,
        });
        var brain = character.Add(new BotBehaviour());
        var agent = character.Add(new NavigationAgent { StoppingDistance = 0.3f });
        var legs = character.Add(new NavMeshAgentSync());
        character.Add(new BotMind());
        var input = character.Add(new PlayerInput { IsEnabled = false });
        character.Add(new CharacterSpawnEffectHandler());
        character.Add(new PlayerEntity
        {
            Settings = settings,
            CharacterControl = control,
            ServerAbilitySystemCharacter = ability,
            PredictedAbilitySystemCharacter = predicted,
            WeaponManager = weapons,
            GadgetManager = gadgets,
            AbilityManager = abilities,
            CharacterInventory = inventory,
            CharacterVisibility = visibility,
            CharacterAnimator = animator,
            BotBehaviour = brain,
            PlayerInput = input,
            NavMeshAgent = agent,
            NavMeshAgentSync = legs,
            GraphicalObject = visual,
            HitShape = hitShape,
        });
    }
}
