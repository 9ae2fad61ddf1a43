using System.Reactive.Linq;
using Borvane.Engine;

namespace Web;

/// <summary>Sends requests to web servers, and logs each request and each failure.</summary>
public sealed class WebService : IWebService
{
    public IObservable<string> GetAsObservable(string url, IReadOnlyDictionary<string, string>? requestHeaders = null, IProgress<float>? progress = null) =>
        Send("GET", url, WebRequest.Get(url) with { Headers = requestHeaders, Progress = progress }).Select(reply => reply.Text);

    public IObservable<byte[]> GetBytesAsObservable(
        string url, IReadOnlyDictionary<string, string>? requestHeaders = null, IProgress<float>? progress = null) =>
        Send("GET", url, WebRequest.Get(url) with { Headers = requestHeaders, Progress = progress }).Select(reply => reply.Body);

    public IObservable<string> PostAsObservable(
        string url,
        string requestBody,
        string contentType = WebRequest.UrlEncodedForm,
        IReadOnlyDictionary<string, string>? requestHeaders = null,
        IProgress<float>? progress = null) =>
        Send("POST", url, WebRequest.Post(url, requestBody, contentType) with { Headers = requestHeaders, Progress = progress }).Select(reply => reply.Text);

    public IObservable<byte[]> PostBytesAsObservable(
        string url,
        byte[] requestBody,
        IReadOnlyDictionary<string, string>? requestHeaders = null,
        IProgress<float>? progress = null) =>
        Send("POST", url, WebRequest.Post(url, requestBody) with { Headers = requestHeaders, Progress = progress }).Select(reply => reply.Body);

    public IWebChannel Connect(string address) => new WebChannel(address);

    private static IObservable<WebReply> Send(string method, string url, WebRequest request)
    {
        var log = World.Current.Log;
        log.Info($"<color=green>{method} {url}</color>");
        return request.Do(static _ => { }, error => log.Error($"{url}: {error.Message}"));
    }
}
