using Borvane.Game.Abilities;
using Borvane.Game.Items;

namespace Borvane.Game.Netcode;

/// <summary>Serializes the messages about pick-ups.</summary>
internal static class ItemSerializers
{
    public static void Register()
    {
        Codec<AbilitySystemCharacter?>.Set((to, character) => to.WriteComponent(character), from => from.ReadComponent<AbilitySystemCharacter>());
        Codec<CollectedThing>.Set(
            (to, collected) =>
            {
                Codec<CollectibleData?>.Write(to, collected.Data);
                to.WriteComponent(collected.Collector);
            },
            from => new(Codec<CollectibleData?>.Read(from), from.ReadComponent<AbilitySystemCharacter>()));
        Codec<ReachedThing>.Set(
            (to, reached) =>
            {
                Codec<CollectibleData?>.Write(to, reached.Data);
                to.WriteComponent(reached.Character);
                to.WriteBool(reached.CanCollect);
            },
            from => new(Codec<CollectibleData?>.Read(from), from.ReadComponent<AbilitySystemCharacter>(), from.ReadBool()));
    }
}
