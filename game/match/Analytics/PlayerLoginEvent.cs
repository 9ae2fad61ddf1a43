using System.Runtime.InteropServices;

namespace Borvane.Game.Match;

/// <summary>A player has signed in. Describes the machine that the player uses.</summary>
public sealed class PlayerLoginEvent : BaseVersionedAnalytics
{
    private const string Name = "borvane_player_login_event";
    private const long Megabyte = 1024 * 1024;

    public PlayerLoginEvent(string playerId, string walletId, string sessionId, string clientVersion, long eventTimestamp)
        : base(Name, Name, "3", eventTimestamp)
    {
        var screen = World.Current.View.ScreenSize;
        AddOrUpdateEventData("player_id", playerId);
        AddOrUpdateEventData("wallet_id", walletId);
        AddOrUpdateEventData("session_id", sessionId);
        AddOrUpdateEventData("client_version", clientVersion);
        AddOrUpdateEventData("operating_system", RuntimeInformation.OSDescription);
        AddOrUpdateEventData("device_type", "Desktop");
        AddOrUpdateEventData("device_model", RuntimeInformation.RuntimeIdentifier);
        AddOrUpdateEventData("cpu_type", $"{RuntimeInformation.ProcessArchitecture}");
        AddOrUpdateEventData("cpu_count", Environment.ProcessorCount);
        AddOrUpdateEventData("system_memory", DescribeMemory(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / Megabyte));
        AddOrUpdateEventData("screen_resolution", $"{(int)screen.X}x{(int)screen.Y}");
    }

    /// <summary>Rounds down to whole gigabytes: 3700 MB are 3.</summary>
    private static string DescribeMemory(long megabytes) => $"{megabytes / 1024} gb";
}
