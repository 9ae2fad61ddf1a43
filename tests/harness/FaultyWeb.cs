using System.Reactive.Linq;
using System.Text;
using Borvane.Engine;
using Web;

namespace Borvane.Tests;

/// <summary>The ways in which a response can be faulty.</summary>
public enum FaultyResponse
{
    /// <summary>The request never arrives at the backend.</summary>
    RequestLost,

    /// <summary>The backend carries out the request, but its response is lost.</summary>
    ResponseLost,
    ServerError,

    /// <summary>A successful response with an HTML page, as from the captive portal of a hotel.</summary>
    HtmlPage,
    Truncated,
    Empty,

    /// <summary>The response arrives after those of later requests.</summary>
    Late,
}

/// <summary>A connection to a backend on which every tenth response is faulty.</summary>
public sealed class FaultyWeb(IWebService backend, int seed) : IWebService
{
    private const int OneIn = 10;
    private const double SecondsLate = 3;

    private static readonly FaultyResponse[] Kinds = Enum.GetValues<FaultyResponse>();
    private static readonly byte[] Page = Encoding.UTF8.GetBytes("<!doctype html><title>Welcome</title>");

    private readonly Random random = new(seed);

    public IObservable<string> GetAsObservable(string url, IReadOnlyDictionary<string, string>? requestHeaders = null, IProgress<float>? progress = null) =>
        Pass(backend.GetAsObservable(url, requestHeaders, progress).Select(Encoding.UTF8.GetBytes)).Select(Encoding.UTF8.GetString);

    public IObservable<byte[]> GetBytesAsObservable(
        string url, IReadOnlyDictionary<string, string>? requestHeaders = null, IProgress<float>? progress = null) =>
        Pass(backend.GetBytesAsObservable(url, requestHeaders, progress));

    public IObservable<string> PostAsObservable(
        string url, string requestBody, string contentType, IReadOnlyDictionary<string, string>? requestHeaders = null, IProgress<float>? progress = null) =>
        Pass(backend.PostAsObservable(url, requestBody, contentType, requestHeaders, progress).Select(Encoding.UTF8.GetBytes)).Select(Encoding.UTF8.GetString);

    public IObservable<byte[]> PostBytesAsObservable(
        string url, byte[] requestBody, IReadOnlyDictionary<string, string>? requestHeaders = null, IProgress<float>? progress = null) =>
        Pass(backend.PostBytesAsObservable(url, requestBody, requestHeaders, progress));

    public IWebChannel Connect(string address) => backend.Connect(address);

    private static byte[] Fail(int status) =>
        throw new WebRequestException($"{status}", status == 0 ? null : new(status, [], new Dictionary<string, string>()));

    private IObservable<byte[]> Pass(IObservable<byte[]> reply) => Observable.Defer(() =>
    {
        if (random.Next(OneIn) > 0)
            return reply;

        var kind = Kinds[random.Next(Kinds.Length)];
        return kind switch
        {
            FaultyResponse.RequestLost => World.Current.After(0.1).Select(_ => Fail(0)),
            FaultyResponse.ServerError => World.Current.After(0.1).Select(_ => Fail(503)),
            FaultyResponse.Late => reply.SelectMany(body => World.Current.After(SecondsLate).Select(_ => body)),
            _ => reply.Select(body => kind switch
            {
                FaultyResponse.HtmlPage => Page,
                FaultyResponse.Truncated when body.Length > 0 => body[..^1],
                FaultyResponse.Empty => [],
                _ => Fail(0),
            }),
        };
    });
}
