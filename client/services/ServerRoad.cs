using Google.Protobuf;
using Mixed;

namespace Borvane.Client.Services;

/// <summary>
/// The way to one part of the backend and back. Each stream gives one reply, or fails, also when none comes; nothing is sent before
/// somebody listens, and whoever listens again asks again.
/// </summary>
internal sealed class ServerRoad(IWebService webService, Endpoint server, string folder = "")
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    private readonly string address = $"{server.Scheme}://{server.Hostname}:{server.Port}{folder}";

    public IObservable<T> Get<T>(string path, IReadOnlyDictionary<string, string>? headers = null)
        where T : IMessage<T>, new() =>
        Await<T>(webService.GetBytesAsObservable(address + path, headers ?? ServerApiHelper.AuthorizedRequestHeaders));

    public IObservable<T> Post<T>(string path, IMessage request, IReadOnlyDictionary<string, string>? headers = null)
        where T : IMessage<T>, new() =>
        Await<T>(webService.PostBytesAsObservable(address + path, request.ToByteArray(), headers ?? ServerApiHelper.AuthorizedRequestHeaders));

    /// <summary>Whether anybody answers at all.</summary>
    public IObservable<bool> Ping(string path) => webService.GetBytesAsObservable(address + path).Select(_ => true).Catch(Observable.Return(false));

    private static IObservable<T> Await<T>(IObservable<byte[]> reply)
        where T : IMessage<T>, new() => reply
        .Timeout(Patience, Observable.Throw<byte[]>(new WebRequestException($"No answer within {Patience.TotalSeconds} seconds")), World.Current.Scheduler)
        .ConvertProtoResponse<T>();
}
