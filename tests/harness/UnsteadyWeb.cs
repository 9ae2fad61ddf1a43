using System.Reactive.Linq;
using System.Text;
using Borvane.Engine;
using Web;

namespace Borvane.Tests;

/// <summary>The ways in which a response can be faulty.</summary>
public enum BadAnswer
{
    /// <summary>The request never arrived.</summary>
    Unheard,

    /// <summary>The request was carried out, but its response is lost.</summary>
    Lost,
    Refused,

    /// <summary>A successful response with an HTML page, as from the captive portal of a hotel.</summary>
    Page,
    Cut,
    Empty,

    /// <summary>The response arrives after those of later requests.</summary>
    Late,
}

/// <summary>A connection to a backend on which every tenth response is faulty.</summary>
public sealed class UnsteadyWeb(IWebService backend, int seed) : IWebService
{
    private const int OneIn = 10;
    private const double SecondsLate = 3;

    private static readonly BadAnswer[] Ways = Enum.GetValues<BadAnswer>();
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

        var way = Ways[random.Next(Ways.Length)];
        return way switch
        {
            BadAnswer.Unheard => World.Current.After(0.1).Select(_ => Fail(0)),
            BadAnswer.Refused => World.Current.After(0.1).Select(_ => Fail(503)),
            BadAnswer.Late => reply.SelectMany(body => World.Current.After(SecondsLate).Select(_ => body)),
            _ => reply.Select(body => way switch
            {
                BadAnswer.Page => Page,
                BadAnswer.Cut when body.Length > 0 => body[..^1],
                BadAnswer.Empty => [],
                _ => Fail(0),
            }),
        };
    });
}
