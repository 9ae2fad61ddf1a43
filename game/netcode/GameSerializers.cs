using System.Runtime.CompilerServices;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Items;

namespace Borvane.Game.Netcode;

/// <summary>
/// How the game's own types cross the match connection, all in one place. Set when the game is loaded, and so before any
/// connection.
/// </summary>
internal static class GameSerializers
{
    [ModuleInitializer]
    internal static void InitializeOnce()
    {
        AbilitySerializers.Register();
        Codec<AbstractNetworkedScriptableObject?>.Set(NetworkedAssetSerializer.Write, NetworkedAssetSerializer.Read<AbstractNetworkedScriptableObject>);
        Codec<CollectibleData?>.Set(NetworkedAssetSerializer.Write, NetworkedAssetSerializer.Read<CollectibleData>);
        Codec<ProjectileData?>.Set(NetworkedAssetSerializer.Write, NetworkedAssetSerializer.Read<ProjectileData>);
        Codec<WeaponAbilityScriptableObject?>.Set(
            (to, weapon) => Codec<AbstractAbilityScriptableObject?>.Write(to, weapon),
            from => Codec<AbstractAbilityScriptableObject?>.Read(from) as WeaponAbilityScriptableObject);
        Codec<GadgetAbilityScriptableObject?>.Set(
            (to, gadget) => Codec<AbstractAbilityScriptableObject?>.Write(to, gadget),
            from => Codec<AbstractAbilityScriptableObject?>.Read(from) as GadgetAbilityScriptableObject);
        CharacterSerializers.Register();
        CombatSerializers.Register();
        ItemSerializers.Register();
        Codec<sbyte>.Set((to, value) => to.WriteByte((byte)value), from => (sbyte)from.ReadByte());
        Codec<HostPasswordBroadcast>.Set((to, value) => to.WriteText(value.Password), from => new(from.ReadText()));
        Codec<PasswordBroadcast>.Set((to, value) => to.WriteText(value.Password), from => new(from.ReadText()));
        Codec<ResponseBroadcast>.Set((to, value) => to.WriteBool(value.Passed), from => new(from.ReadBool()));
        SetEnumeration<ServerMatchState>();
        SetEnumeration<CharacterStates>();
        SetEnumeration<CharacterVisibilityState>();
    }

    /// <summary>Enumerations and flags travel as whole numbers; any number is taken.</summary>
    private static void SetEnumeration<T>()
        where T : unmanaged, Enum =>
        Codec<T>.Set((to, value) => to.WriteSigned(Unsafe.BitCast<T, int>(value)), from => Unsafe.BitCast<int, T>(from.ReadInt32()));
}
