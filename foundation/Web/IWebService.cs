namespace Web;

/// <summary>
/// Sends requests to web servers, one at each subscription. The observable emits the body of the response once, or fails with a
/// <see cref="Borvane.Engine.WebRequestException"/>.
/// </summary>
public interface IWebService
{
    IObservable<string> GetAsObservable(string url, IReadOnlyDictionary<string, string>? requestHeaders = null, IProgress<float>? progress = null);

    IObservable<byte[]> GetBytesAsObservable(string url, IReadOnlyDictionary<string, string>? requestHeaders = null, IProgress<float>? progress = null);

    IObservable<string> PostAsObservable(
        string url,
        string requestBody,
        string contentType = Borvane.Engine.WebRequest.UrlEncodedForm,
        IReadOnlyDictionary<string, string>? requestHeaders = null,
        IProgress<float>? progress = null);

    IObservable<byte[]> PostBytesAsObservable(
        string url,
        byte[] requestBody,
        IReadOnlyDictionary<string, string>? requestHeaders = null,
        IProgress<float>? progress = null);

    /// <summary>Creates a connection for messages in both directions, which is not open yet.</summary>
    Borvane.Engine.IWebChannel Connect(string address);
}
