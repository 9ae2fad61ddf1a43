namespace Web;

/// <summary>
/// Asks web servers. The request goes out at each subscription; the stream gives the reply's body once, or fails with a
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

    /// <summary>A connection over which both sides speak; not open yet.</summary>
    Borvane.Engine.IWebChannel Connect(string address);
}
