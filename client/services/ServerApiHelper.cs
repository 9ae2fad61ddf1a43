namespace Borvane.Client.Services;

/// <summary>The headers of the requests to the backend.</summary>
public static class ServerApiHelper
{
    public const string PROTOBUF = "application/x-protobuf";
    internal const string Authorization = "Authorization";

    private static readonly WorldLocal<Dictionary<string, string>> Headers = new(() => new() { ["Accept"] = PROTOBUF, ["Content-Type"] = PROTOBUF });

    /// <summary>The headers that all requests share, with the authorization that the last login or request has set.</summary>
    public static Dictionary<string, string> REQUEST_HEADERS => Headers.Value;

    /// <summary>The same headers, with the authorization of the current session.</summary>
    public static Dictionary<string, string> AuthorizedRequestHeaders
    {
        get
        {
            REQUEST_HEADERS[Authorization] = ServiceLocator.Resolve<SessionModel>().AuthorizationId.Value;
            return REQUEST_HEADERS;
        }
    }

    /// <summary>Removes the authorization, so that no request is sent in the player's name after a log-out.</summary>
    internal static void Forget() => REQUEST_HEADERS.Remove(Authorization);
}
