namespace Borvane.Client.Services;

/// <summary>The reasons that players see when a request to the backend has failed.</summary>
public enum ApiErrorCode
{
    Unknown = 0,
    RequestTimeout = 1,
    NotLoggedIn = 2,
    NoInternetConnection = 3,
    Unauthorized = 4,
    BadRequest = 5,
}

/// <summary>A request to the backend that failed.</summary>
public sealed class ApiException(WebRequestException error, int httpStatusCode) : Exception("ApiException", error)
{
    private const int NoReply = 0;

    public ApiErrorCode ApiErrorCode { get; } = GetErrorCode(httpStatusCode);

    public static ApiErrorCode GetErrorCode(int statusCode)
    {
        switch (statusCode)
        {
            case NoReply or 408:
                return ApiErrorCode.RequestTimeout;
            case 400:
                return ApiErrorCode.BadRequest;
            case 401:
                return ApiErrorCode.Unauthorized;
            default:
                World.Current.Log.Warning($"ApiException httpStatusCode {(System.Net.HttpStatusCode)statusCode}");
                return ApiErrorCode.Unknown;
        }
    }
}

/// <summary>
/// Thrown for a reply with a success code that can't be read or lacks required data. It counts as a failed request.
/// </summary>
public sealed class RefusedReplyException(string message) : WebRequestException(message, Success)
{
    private static readonly WebReply Success = new(200, [], new Dictionary<string, string>());
}
