using System.Text.Json;
using Mixed;

namespace Borvane.Game.Core;

/// <summary>Reads the profile in use, and remembers which match server the player was given.</summary>
public static class ProfileLoader
{
    private const string Offline = "EMBEDDED";
    private static readonly WorldLocal<Dictionary<string, Endpoint>> MATCH_SERVER_OVERRIDES = new(() => []);

    public static void Init() => MATCH_SERVER_OVERRIDES.Value.Clear();

    /// <summary>The name of the profile in use.</summary>
    public static string LookupProfile() => World.Current.Assets.Text("Profile/profile").Trim().ToLowerInvariant();

    /// <summary>Returns a profile by its name, or the one in use. Reads the file again at each call.</summary>
    public static Profile GetProfile(string? targetProfile = null)
    {
        var world = World.Current;
        var name = targetProfile ?? LookupProfile();
        var profile = Read(name);
        world.Log.Info($"Loading profile {name}");
        if (!MATCH_SERVER_OVERRIDES.Value.TryGetValue(name, out var server))
            return profile;

        world.Log.Info($"Overriding server endpoint to: {server.Hostname}:{server.Port}");
        server.IsSecure = profile.MatchServer.IsSecure;
        profile.MatchServer = server;
        return profile;
    }

    /// <summary>Reads a profile from its file, without overrides.</summary>
    public static Profile Read(string name)
    {
        var text = World.Current.Assets.Text($"Profile/{name}");
        try
        {
            return JsonSerializer.Deserialize<Profile>(text) ?? throw new JsonException("The profile must be an object, not null.");
        }
        catch (JsonException error)
        {
            throw new ContentException(new ContentFault(error.Message, $"content/texts/Profile/{name}.json", (int)(error.LineNumber ?? 0) + 1));
        }
    }

    /// <summary>Whether the game plays without a backend.</summary>
    public static bool IsEmbedded(Profile profile) => profile.MetaServer.Hostname == Offline;

    /// <summary>Overrides the match server of the profile in use, until the next call.</summary>
    public static void OverrideMatchServer(string host, int port) =>
        MATCH_SERVER_OVERRIDES.Value[LookupProfile()] = new Endpoint { Hostname = host, Port = port };
}
