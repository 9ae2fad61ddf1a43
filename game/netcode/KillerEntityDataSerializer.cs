using Borvane.Game.Character;

namespace Borvane.Game.Netcode;

/// <summary>Serializes who killed a character, or null if nobody did.</summary>
internal static class KillerEntityDataSerializer
{
    public static void WriteKillerEntityData(ByteWriter to, KillerEntityData? value)
    {
        to.WriteBool(value is not null);
        if (value is null)
            return;

        to.WriteText(value.PlayerName);
        to.WriteText(value.CharacterItemId);
        to.WriteInt16((short)value.KillerType);
    }

    public static KillerEntityData? ReadKillerEntityData(ByteReader from) =>
        from.ReadBool() ? new(from.ReadText(), from.ReadText(), (KillerType)from.ReadInt16()) : null;
}
