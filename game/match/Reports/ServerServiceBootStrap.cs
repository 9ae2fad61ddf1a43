using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>Registers the services that only a match server needs: analytics, and reports to the backend.</summary>
public static class ServerServiceBootStrap
{
    /// <summary>The environment variable that holds the backend's admin key. The key is in no file of the game.</summary>
    public const string AdminKeyVariable = "BORVANE_ADMIN_KEY";

    public static void Init(string? adminApiKey)
    {
        ServiceLocator.Resolve<PlayModeModel>().PlayMode = PlayMode.ServerOnly;
        ServiceLocator.Register(new ServerAnalyticService());
        var profile = ServiceLocator.Resolve<global::Mixed.Profile>();
        if (ProfileLoader.IsEmbedded(profile))
        {
            ServiceLocator.Register<IServerMatchResultService>(new EmbeddedServerMatchResultService());
            return;
        }

        if (string.IsNullOrEmpty(adminApiKey) || profile.MetaServer.Hostname.Length == 0)
        {
            World.Current.Log.Warning($"Matches are not reported to the backend: set {AdminKeyVariable}, and MetaServer in the profile.");
            return;
        }

        ServiceLocator.Register<IServerMatchResultService>(new ServerMatchResultService(profile.MetaServer.BaseUrl.TrimEnd('/'), adminApiKey));
        ServiceLocator.Register<IMatchmakingAdminApiService>(new MatchmakingAdminApiService(adminApiKey));
    }
}
