using Borvane.Game.Character;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Matchmaking;

namespace Borvane.Game.Netcode;

/// <summary>How characters cross the connection: their input, its corrections, who they are and who ended them.</summary>
internal static class CharacterSerializers
{
    public static void Register()
    {
        Codec<InputData>.Set(WriteInput, ReadInput);
        Codec<ReconcileData>.Set(WriteCorrection, ReadCorrection);
        Codec<KillerEntityData?>.Set(WriteKillerEntityData, ReadKillerEntityData);
        Codec<PerksSlotData>.Set(WritePerksSlotData, ReadPerksSlotData);
        Codec<CharacterStatValue?>.Set(WriteCharacterStatValue, ReadCharacterStatValue);
        Codec<PlayerLoadOutData?>.Set(WritePlayerLoadOutData, ReadPlayerLoadOutData);
    }

    private static void WriteInput(ByteWriter to, InputData value)
    {
        to.WriteSigned((int)value.AimControl);
        to.WriteBool(value.IsMovementControlDisabled);
        to.WriteBool(value.IsRotationControlDisabled);
        to.WriteSingle(value.MoveHorizontal);
        to.WriteSingle(value.MoveVertical);
        to.WriteSingle(value.AimHorizontal);
        to.WriteSingle(value.AimVertical);
        to.WriteSigned((int)value.CharacterActions);
        to.WriteVector3(value.AttackPosition);
        to.WriteSingle(value.Speed);
        to.WriteUnsigned(value.Tick);
        to.WriteBool(value.CanFire);
        to.WriteSigned(value.WeaponSlot);
        to.WriteUnsigned(value.ReplicateTick);
    }

    private static InputData ReadInput(ByteReader from)
    {
        var record = new InputData
        {
            AimControl = (AimControl)from.ReadInt32(),
            IsMovementControlDisabled = from.ReadBool(),
            IsRotationControlDisabled = from.ReadBool(),
            MoveHorizontal = from.ReadSingle(),
            MoveVertical = from.ReadSingle(),
            AimHorizontal = from.ReadSingle(),
            AimVertical = from.ReadSingle(),
            CharacterActions = (CharacterActions)from.ReadInt32(),
            AttackPosition = from.ReadVector3(),
            Speed = from.ReadSingle(),
            Tick = from.ReadUInt32(),
            CanFire = from.ReadBool(),
            WeaponSlot = from.ReadInt32(),
            ReplicateTick = from.ReadUInt32(),
        };
        if (!record.IsFinite)
            from.Fail("a number that is not finite");

        return record;
    }

    private static void WriteCorrection(ByteWriter to, ReconcileData value)
    {
        to.WriteVector3(value.Position);
        to.WriteRotation(value.Rotation);
        to.WriteBool(value.IsSwapping);
        to.WriteBool(value.IsMovementControlDisabled);
        to.WriteBool(value.IsRotationControlDisabled);
        to.WriteBool(value.IsWeaponFiring);
        to.WriteBool(value.IsGadgetFiring);
    }

    private static ReconcileData ReadCorrection(ByteReader from) => new()
    {
        Position = from.ReadVector3(),
        Rotation = from.ReadRotation(),
        IsSwapping = from.ReadBool(),
        IsMovementControlDisabled = from.ReadBool(),
        IsRotationControlDisabled = from.ReadBool(),
        IsWeaponFiring = from.ReadBool(),
        IsGadgetFiring = from.ReadBool(),
    };

    private static void WriteKillerEntityData(ByteWriter to, KillerEntityData? value)
    {
        to.WriteBool(value is not null);
        if (value is null)
            return;

        to.WriteText(value.PlayerName);
        to.WriteText(value.CharacterItemId);
        to.WriteInt16((short)value.KillerType);
    }

    private static KillerEntityData? ReadKillerEntityData(ByteReader from) =>
        from.ReadBool() ? new(from.ReadText(), from.ReadText(), (KillerType)from.ReadInt16()) : null;

    private static void WritePerksSlotData(ByteWriter to, PerksSlotData value)
    {
        to.WriteUnsigned(value.Slot);
        to.WriteText(value.ItemId);
        to.WriteText(value.AssetId);
    }

    private static PerksSlotData ReadPerksSlotData(ByteReader from) =>
        new() { Slot = from.ReadUInt32(), ItemId = ReadPresentText(from), AssetId = ReadPresentText(from) };

    private static void WriteCharacterStatValue(ByteWriter to, CharacterStatValue? value)
    {
        to.WriteBool(value is not null);
        if (value is null)
            return;

        to.WriteText(value.Name);
        to.WriteDouble(value.Value);
    }

    private static CharacterStatValue? ReadCharacterStatValue(ByteReader from) =>
        from.ReadBool() ? new() { Name = ReadPresentText(from), Value = (float)from.ReadDouble() } : null;

    private static void WritePlayerLoadOutData(ByteWriter to, PlayerLoadOutData? value)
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

    private static PlayerLoadOutData? ReadPlayerLoadOutData(ByteReader from)
    {
        if (!from.ReadBool())
            return null;

        var loadOut = new PlayerLoadOutData
        {
            GadgetAssetId = ReadPresentText(from),
            PlayerName = ReadPresentText(from),
            IsSpectator = from.ReadBool(),
            WalletId = ReadPresentText(from),
            GadgetItemId = ReadPresentText(from),
        };
        ReadCounted(from, loadOut.PerksSlotData);
        loadOut.CharacterAssetId = ReadPresentText(from);
        loadOut.CharacterItemId = ReadPresentText(from);
        if (!from.ReadBool())
            return loadOut;

        var hero = new CharacterDynamicData();
        ReadCounted(from, hero.StatValues);
        hero.HeroAbilityId = ReadPresentText(from);
        hero.SupportAbilityId = ReadPresentText(from);
        hero.HeroLevel = from.ReadUInt32();
        loadOut.CharacterDynamicData = hero;
        return loadOut;
    }

    /// <summary>Lists in a load-out carry their length twice.</summary>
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

    private static string ReadPresentText(ByteReader from)
    {
        var text = from.ReadText();
        if (text is null)
            from.Fail("a missing text");

        return text ?? "";
    }
}
