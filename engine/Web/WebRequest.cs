using System.Diagnostics;
using System.Reactive.Disposables;
using System.Reactive.Linq;
using System.Text;

namespace Borvane.Engine;

/// <summary>
/// A request to a web server. It is sent at each subscription, with its headers at that time, and emits one reply or a
/// <see cref="WebRequestException"/> on the world's thread. Disposing the subscription aborts it.
/// </summary>
public sealed record WebRequest : IObservable<WebReply>
{
    public const string UrlEncodedForm = "application/x-www-form-urlencoded";

    // No timeout: the callers set their own.
    private static readonly HttpClient Sender = new(new SocketsHttpHandler { UseCookies = false }) { Timeout = Timeout.InfiniteTimeSpan };

    private readonly HttpMethod method;
    private readonly string url;
    private readonly Func<HttpContent>? makeBody;

    private WebRequest(HttpMethod method, string url, Func<HttpContent>? makeBody = null)
    {
        this.method = method;
        this.url = url;
        this.makeBody = makeBody;
    }

    /// <summary>The headers, which are sent exactly as given.</summary>
    public IReadOnlyDictionary<string, string>? Headers { get; init; }

    /// <summary>Gets the part of the reply that has arrived, from 0 to 1, on the world's thread.</summary>
    public IProgress<float>? Progress { get; init; }

    /// <summary>Longer replies fail, so that no server can fill this machine's memory.</summary>
    public long MostBytes { get; init; } = 16 << 20;

    public static WebRequest Get(string url) => new(HttpMethod.Get, url);

    /// <summary>Requests only the headers.</summary>
    public static WebRequest Head(string url) => new(HttpMethod.Head, url);

    public static WebRequest Post(string url, byte[] body, string? contentType = null) => new(HttpMethod.Post, url, () =>
    {
        var content = new ByteArrayContent(body);
        if (contentType is not null)
            content.Headers.TryAddWithoutValidation("Content-Type", contentType);

        return content;
    });

    public static WebRequest Post(string url, string body, string contentType = UrlEncodedForm) =>
        Post(url, Encoding.UTF8.GetBytes(body), contentType);

    /// <summary>Sends a multipart form of named texts.</summary>
    public static WebRequest PostForm(string url, params IReadOnlyList<(string Name, string Value)> parts) => new(HttpMethod.Post, url, () =>
    {
        var form = new MultipartFormDataContent();
        foreach (var (name, value) in parts)
            form.Add(new StringContent(value), name);

        return form;
    });

    public IDisposable Subscribe(IObserver<WebReply> observer) => Observable.Create<WebReply>(answer =>
    {
        var abort = new CancellationDisposable();
        _ = Exchange(World.Current, answer, abort.Token);
        return abort;
    }).Subscribe(observer);

    private async Task Exchange(World world, IObserver<WebReply> answer, CancellationToken abort)
    {
        try
        {
            using var message = MakeMessage();
            var start = Stopwatch.GetTimestamp();
            using var response = await Sender.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, abort).ConfigureAwait(false);
            var delay = Stopwatch.GetElapsedTime(start);
            var body = await ReadBody(world, response.Content, abort).ConfigureAwait(false);
            var reply = new WebReply((int)response.StatusCode, body, HeadersOf(response)) { Delay = delay };
            if (!response.IsSuccessStatusCode)
                throw new WebRequestException($"{reply.Status} {response.ReasonPhrase}", reply);

            world.Post(() =>
            {
                answer.OnNext(reply);
                answer.OnCompleted();
            });
        }
        catch (Exception error)
        {
            // After an abort there is no subscriber left.
            world.Post(() => answer.OnError(error as WebRequestException ?? new WebRequestException(error.Message)));
        }
    }

    private HttpRequestMessage MakeMessage()
    {
        var message = new HttpRequestMessage(method, url) { Content = makeBody?.Invoke() };
        foreach (var (name, value) in Headers ?? new Dictionary<string, string>())
        {
            if (message.Headers.TryAddWithoutValidation(name, value))
                continue;

            // Headers that describe the content are sent even without one.
            message.Content ??= new ByteArrayContent([]);
            message.Content.Headers.Remove(name);
            message.Content.Headers.TryAddWithoutValidation(name, value);
        }

        return message;
    }

    private async Task<byte[]> ReadBody(World world, HttpContent content, CancellationToken abort)
    {
        using var body = new MemoryStream();
        var stream = await content.ReadAsStreamAsync(abort).ConfigureAwait(false);
        var part = new byte[16 * 1024];
        while (await stream.ReadAsync(part, abort).ConfigureAwait(false) is var length and > 0)
        {
            body.Write(part, 0, length);
            if (body.Length > MostBytes)
                throw new WebRequestException($"The reply has more than {MostBytes} bytes.");

            if (content.Headers.ContentLength is { } whole and > 0 && body.Length < whole)
                Report(world, body.Length / (float)whole);
        }

        Report(world, 1);
        return body.ToArray();
    }

    private void Report(World world, float part)
    {
        if (Progress is not null)
            world.Post(() => Progress.Report(part));
    }

    private static Dictionary<string, string> HeadersOf(HttpResponseMessage response)
    {
        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var (name, values) in response.Headers.Concat<KeyValuePair<string, IEnumerable<string>>>(response.Content.Headers))
            headers[name] = string.Join(", ", values);

        return headers;
    }
}
