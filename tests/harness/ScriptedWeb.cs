using System.Reactive;
using System.Reactive.Linq;
using System.Reactive.Subjects;
using System.Text;
using Borvane.Engine;
using Google.Protobuf;
using Web;

namespace Borvane.Tests;

/// <summary>A request to a backend.</summary>
/// <param name="Key">The authorization; null for a request without headers.</param>
public sealed record Sent(string Request, string? Key, byte[] Body);

/// <summary>Simulates a backend: answers at once with the response that the test has set for a path.</summary>
public sealed class ScriptedWeb : IWebService
{
    private readonly Dictionary<string, Func<byte[]>> answers = [];
    private readonly Dictionary<string, Subject<Unit>> held = [];

    public List<Sent> Sent { get; } = [];

    /// <summary>Sets the response for a path. Paths without one return an empty message.</summary>
    public void Answer(string path, IMessage reply) => answers[path] = reply.ToByteArray;

    public void Answer(string path, string text) => answers[path] = () => Encoding.UTF8.GetBytes(text);

    public void Fail(string path, int status) =>
        answers[path] = () => throw new WebRequestException($"{status}", status == 0 ? null : new(status, [], new Dictionary<string, string>()));

    /// <summary>Holds back the responses of a path until the returned action is called.</summary>
    public Action Hold(string path)
    {
        var gate = held[path] = new();
        return () =>
        {
            held.Remove(path);
            gate.OnNext(Unit.Default);
        };
    }

    public IObservable<string> GetAsObservable(string url, IReadOnlyDictionary<string, string>? requestHeaders = null, IProgress<float>? progress = null) =>
        Send("GET", url, [], requestHeaders).Select(Encoding.UTF8.GetString);

    public IObservable<byte[]> GetBytesAsObservable(
        string url, IReadOnlyDictionary<string, string>? requestHeaders = null, IProgress<float>? progress = null) =>
        Send("GET", url, [], requestHeaders);

    public IObservable<string> PostAsObservable(
        string url, string requestBody, string contentType, IReadOnlyDictionary<string, string>? requestHeaders = null, IProgress<float>? progress = null) =>
        throw new NotSupportedException();

    public IObservable<byte[]> PostBytesAsObservable(
        string url, byte[] requestBody, IReadOnlyDictionary<string, string>? requestHeaders = null, IProgress<float>? progress = null) =>
        Send("POST", url, requestBody, requestHeaders);

    public IWebChannel Connect(string address) => throw new NotSupportedException();

    private IObservable<byte[]> Send(string method, string url, byte[] body, IReadOnlyDictionary<string, string>? headers) => Observable.Defer(() =>
    {
        var path = new Uri(url).PathAndQuery;
        Sent.Add(new($"{method} {path}", headers?.GetValueOrDefault("Authorization", ""), body));
        var reply = Observable.Defer(() => Observable.Return(answers.TryGetValue(path, out var answer) ? answer() : []));
        return held.TryGetValue(path, out var gate) ? gate.Take(1).SelectMany(_ => reply) : reply;
    });
}
