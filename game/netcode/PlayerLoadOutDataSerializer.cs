using Borvane.Protocol.Assets;
using Borvane.Protocol.Matchmaking;

namespace Borvane.Game.Netcode;

/// <summary>Serializes a player's load-out in fewer bytes than the backend's Protobuf message needs.</summary>
internal static class PlayerLoadOutDataSerializer
{
    public static void WritePlayerLoadOutData(ByteWriter to, PlayerLoadOutData? value)
    {
        to.WriteBool(value is not null);
        if (value is null)
            return;

        to.WriteText(value.GadgetAssetId);
        to.WriteText(value.PlayerName);
        to.WriteBool(value.IsSpectator);
        to.WriteText(value.WalletId);
        to.WriteText(value.GadgetItemId);
        WriteCounted(to, value.PerksSlotData);
        to.WriteText(value.CharacterAssetId);
        to.WriteText(value.CharacterItemId);
        to.WriteBool(value.CharacterDynamicData is not null);
        if (value.CharacterDynamicData is not { } hero)
            return;

        WriteCounted(to, hero.StatValues);
        to.WriteText(hero.HeroAbilityId);
        to.WriteText(hero.SupportAbilityId);
        to.WriteUnsigned(hero.HeroLevel);
    }

    public static PlayerLoadOutData? ReadPlayerLoadOutData(ByteReader from)
    {
        if (!from.ReadBool())
            return null;

        var loadOut = new PlayerLoadOutData
        {
            GadgetAssetId = from.ReadPresentText(),
            PlayerName = from.ReadPresentText(),
            IsSpectator = from.ReadBool(),
            WalletId = from.ReadPresentText(),
            GadgetItemId = from.ReadPresentText(),
        };
        ReadCounted(from, loadOut.PerksSlotData);
        loadOut.CharacterAssetId = from.ReadPresentText();
        loadOut.CharacterItemId = from.ReadPresentText();
        if (!from.ReadBool())
            return loadOut;

        var hero = new CharacterDynamicData();
        ReadCounted(from, hero.StatValues);
        hero.HeroAbilityId = from.ReadPresentText();
        hero.SupportAbilityId = from.ReadPresentText();
        hero.HeroLevel = from.ReadUInt32();
        loadOut.CharacterDynamicData = hero;
        return loadOut;
    }

    /// <summary>Lists in a load-out are sent with their length twice.</summary>
    private static void WriteCounted<T>(ByteWriter to, IList<T> list)
    {
        to.WriteInt16((short)list.Count);
        to.WriteSigned(list.Count);
        foreach (var element in list)
            Codec<T>.Write(to, element);
    }

    private static void ReadCounted<T>(ByteReader from, IList<T> list)
    {
        var slots = (ushort)from.ReadInt16();
        var count = Math.Max(0, from.ReadInt32());
        if (slots > count || count > from.Remaining)
            from.Fail($"a list of {count} in {slots} slots");

        for (var i = 0; i < count && !from.HasFailed; i++)
        {
            if (Codec<T>.Read(from) is { } element)
                list.Add(element);
            else
                from.Fail("an empty slot in a list");
        }
    }
}

/// <summary>Serializes a perk and the slot that it is in.</summary>
internal static class PerksSlotDataSerializer
{
    public static void WritePerksSlotData(ByteWriter to, PerksSlotData value)
    {
        to.WriteUnsigned(value.Slot);
        to.WriteText(value.ItemId);
        to.WriteText(value.AssetId);
    }

    public static PerksSlotData ReadPerksSlotData(ByteReader from) =>
        new() { Slot = from.ReadUInt32(), ItemId = from.ReadPresentText(), AssetId = from.ReadPresentText() };
}

/// <summary>Serializes one rolled stat of a hero.</summary>
internal static class CharacterStatValueSerializer
{
    public static void WriteCharacterStatValue(ByteWriter to, CharacterStatValue? value)
    {
        to.WriteBool(value is not null);
        if (value is null)
            return;

        to.WriteText(value.Name);
        to.WriteDouble(value.Value);
    }

    public static CharacterStatValue? ReadCharacterStatValue(ByteReader from) =>
        from.ReadBool() ? new() { Name = from.ReadPresentText(), Value = (float)from.ReadDouble() } : null;
}

/// <summary>Reads the texts of Protobuf messages.</summary>
file static class MessageTexts
{
    /// <summary>Protobuf messages can't contain null, so reading one is an error.</summary>
    public static string ReadPresentText(this ByteReader from)
    {
        var text = from.ReadText();
        if (text is null)
            from.Fail("a missing text");

        return text ?? "";
    }
}
