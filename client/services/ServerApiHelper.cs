namespace Borvane.Client.Services;

/// <summary>What every request to the backend says about itself and about the player.</summary>
public static class ServerApiHelper
{
    public const string PROTOBUF = "application/x-protobuf";
    internal const string Authorization = "Authorization";

    private static readonly WorldLocal<Dictionary<string, string>> Headers = new(() => new() { ["Accept"] = PROTOBUF, ["Content-Type"] = PROTOBUF });

    /// <summary>The one set of headers that all requests share. It authorises them as the last login or request did.</summary>
    public static Dictionary<string, string> REQUEST_HEADERS => Headers.Value;

    /// <summary>The same set, authorised by the present session.</summary>
    public static Dictionary<string, string> AuthorizedRequestHeaders
    {
        get
        {
            REQUEST_HEADERS[Authorization] = ServiceLocator.Resolve<SessionModel>().AuthorizationId.Value;
            return REQUEST_HEADERS;
        }
    }

    /// <summary>After a log-out nothing may go out in the player's name.</summary>
    internal static void Forget() => REQUEST_HEADERS.Remove(Authorization);
}
