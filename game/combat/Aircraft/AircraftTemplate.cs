using Borvane.Game.Abilities;
using Borvane.Game.Bots;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>Builds an aircraft, in the same way on every peer.</summary>
public static class AircraftTemplate
{
    /// <summary>The child object that the arrival and departure animations move, with all visible parts below it.</summary>
    public const string Frame = "frame";

    public static Template Aircraft { get; } = new("aircraft", BuildAircraft);

    private static void BuildAircraft(SceneObject aircraft)
    {
        var data = World.Current.Assets.Get<AircraftData>("aircraft");
        var settings = World.Current.Assets.Get<CharacterSettings>("character");
        aircraft.Layer = Layer.Aircraft;
        var frame = aircraft.AddChild(Frame);
        var gun = aircraft.AddChild("gun");
        gun.LocalPosition = new(0, -0.35f, 1.1f);

        aircraft.Add(new NetworkObject());
        aircraft.Add(new NetworkPose());
        var ability = aircraft.Add(new AbilitySystemCharacter { AttributeComponent = aircraft.Add(new AttributeComponent()), ProjectileMount = gun });
        var weapons = aircraft.Add(new WeaponManager
        {
            ReloadAbility = settings.ReloadAbility,
            LuckAttribute = settings.Luck,
            CriticalChanceAttribute = settings.CriticalChance,
            CriticalMultiplierAttribute = settings.CriticalMultiplier,
            MaxAmmoAttribute = settings.MaxAmmo,
        });
        aircraft.Add(new ProjectileManager());
        aircraft.Add(new NavigationAgent { Flies = true, IsEnabled = false });
        var pilot = aircraft.Add(new AircraftBotBehaviour { ItemFilteringMaxDistance = data.Sight });
        aircraft.Add(new NavMeshAgentSync());
        aircraft.Add(new AircraftLight { Pilot = pilot });
        var control = aircraft.Add(new AircraftControl
        {
            Mover = aircraft.Add(new CapsuleMover { Radius = 0.8f, Height = 1.6f, Ground = data.Height, CanBeMet = false }),
            MoveSpeedAttribute = settings.MovementSpeed,
            Ability = ability,
            ProjectileMount = gun,
        });
        var animator = aircraft.Add(new AircraftAnimator { Director = frame.Add(new Director()) });
        aircraft.Add(new AircraftEntity
        {
            Data = data,
            AmmoAttribute = settings.Ammo,
            AbilitySystemCharacter = ability,
            WeaponManager = weapons,
            AircraftControl = control,
            AircraftBotBehaviour = pilot,
            AircraftAnimator = animator,
        });
    }
}
