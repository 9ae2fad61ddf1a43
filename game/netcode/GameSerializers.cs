using System.Runtime.CompilerServices;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Items;
using Borvane.Game.Match;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Matchmaking;

namespace Borvane.Game.Netcode;

/// <summary>
/// Registers the serializers of all the game's own types that are sent in a match. Runs when the game's assembly is loaded, so
/// before any connection exists.
/// </summary>
internal static class GameSerializers
{
    [ModuleInitializer]
    internal static void InitializeOnce()
    {
        AbilitySerializers.Register();
        Codec<AbstractNetworkedScriptableObject?>.Set(
            AbstractNetworkedScriptableObjectSerializer.Write,
            AbstractNetworkedScriptableObjectSerializer.Read<AbstractNetworkedScriptableObject>);
        Codec<CollectibleData?>.Set(AbstractNetworkedScriptableObjectSerializer.Write, AbstractNetworkedScriptableObjectSerializer.Read<CollectibleData>);
        Codec<ProjectileData?>.Set(AbstractNetworkedScriptableObjectSerializer.Write, AbstractNetworkedScriptableObjectSerializer.Read<ProjectileData>);
        Codec<WeaponAbilityScriptableObject?>.Set(
            WeaponAbilityScriptableObjectSerializer.WriteWeaponAbilityScriptableObject,
            WeaponAbilityScriptableObjectSerializer.ReadWeaponAbilityScriptableObject);
        Codec<GadgetAbilityScriptableObject?>.Set(
            GadgetAbilityScriptableObjectSerializer.WriteWeaponAbilityScriptableObject,
            GadgetAbilityScriptableObjectSerializer.ReadWeaponAbilityScriptableObject);
        Codec<InputData>.Set(InputSerializers.WriteInputData, InputSerializers.ReadInputData);
        Codec<ReconcileData>.Set(InputSerializers.WriteReconcileData, InputSerializers.ReadReconcileData);
        Codec<KillerEntityData?>.Set(KillerEntityDataSerializer.WriteKillerEntityData, KillerEntityDataSerializer.ReadKillerEntityData);
        Codec<AttributeWish>.Set(
            (to, wish) =>
            {
                AttributeSerializer.WriteAttribute(to, wish.Attribute);
                to.WriteSingle(wish.Value);
            },
            from => new(AttributeSerializer.ReadAttribute(from), from.ReadSingle()));
        Codec<PerksSlotData>.Set(PerksSlotDataSerializer.WritePerksSlotData, PerksSlotDataSerializer.ReadPerksSlotData);
        Codec<CharacterStatValue?>.Set(CharacterStatValueSerializer.WriteCharacterStatValue, CharacterStatValueSerializer.ReadCharacterStatValue);
        Codec<PlayerLoadOutData?>.Set(PlayerLoadOutDataSerializer.WritePlayerLoadOutData, PlayerLoadOutDataSerializer.ReadPlayerLoadOutData);
        Codec<PlayerSession?>.Set(PlayerSessionSerializer.WritePlayerSession, PlayerSessionSerializer.ReadPlayerSession);
        Codec<PlayerEntity?>.Set((to, player) => to.WriteComponent(player), from => from.ReadComponent<PlayerEntity>());
        CombatSerializers.Register();
        ItemSerializers.Register();
        Codec<sbyte>.Set((to, value) => to.WriteByte((byte)value), from => (sbyte)from.ReadByte());
        Codec<HostPasswordBroadcast>.Set((to, value) => to.WriteText(value.Password), from => new(from.ReadText()));
        Codec<PasswordBroadcast>.Set((to, value) => to.WriteText(value.Password), from => new(from.ReadText()));
        Codec<ResponseBroadcast>.Set((to, value) => to.WriteBool(value.Passed), from => new(from.ReadBool()));
        SetEnumeration<ServerMatchState>();
        SetEnumeration<CharacterStates>();
        SetEnumeration<CharacterVisibilityState>();
        SetEnumeration<AircraftState>();
    }

    /// <summary>Enumerations and flags are sent as integers. Undefined values are accepted.</summary>
    private static void SetEnumeration<T>()
        where T : unmanaged, Enum =>
        Codec<T>.Set((to, value) => to.WriteSigned(Unsafe.BitCast<T, int>(value)), from => Unsafe.BitCast<int, T>(from.ReadInt32()));
}
