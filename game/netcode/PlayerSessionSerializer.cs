using Borvane.Game.Match;

namespace Borvane.Game.Netcode;

/// <summary>Serializes a player's seat in this match. Unlike in other serializers, a first byte of 1 means null.</summary>
internal static class PlayerSessionSerializer
{
    public static void WritePlayerSession(ByteWriter to, PlayerSession? value)
    {
        to.WriteBool(value is null);
        if (value is null)
            return;

        to.WriteText(value.PlayerId);
        to.WriteText(value.PlayerSessionId);
        to.WriteText(value.GameSessionId);
        to.WriteText(value.FleetId);
        to.WriteText(value.IpAddress);
        to.WriteText(value.PlayerData);
        to.WriteSigned(value.Port);
        to.WriteSigned(value.CreationTime);
        to.WriteSigned(value.TerminationTime);
        to.WriteSigned((int)value.Status);
        to.WriteText(value.DnsName);
    }

    public static PlayerSession? ReadPlayerSession(ByteReader from) => from.ReadBool()
        ? null
        : new()
        {
            PlayerId = from.ReadText(),
            PlayerSessionId = from.ReadText(),
            GameSessionId = from.ReadText(),
            FleetId = from.ReadText(),
            IpAddress = from.ReadText(),
            PlayerData = from.ReadText(),
            Port = from.ReadInt32(),
            CreationTime = from.ReadSigned(),
            TerminationTime = from.ReadSigned(),
            Status = (PlayerSessionStatus)from.ReadInt32(),
            DnsName = from.ReadText(),
        };
}
