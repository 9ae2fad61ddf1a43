using Google.Protobuf;
using Mixed;

namespace Borvane.Client.Services;

/// <summary>
/// Sends requests to one part of the backend. Each stream emits one reply, or fails with a <see cref="WebRequestException"/>, also
/// after a timeout. Each subscription sends the request again.
/// </summary>
internal sealed class BackendClient(IWebService webService, Endpoint server, string folder = "")
{
    private readonly World world = World.Current;
    private readonly string address = $"{server.Scheme}://{server.Hostname}:{server.Port}{folder}";

    /// <param name="headers">Null for those of the player. The request then waits until the player is signed in.</param>
    public IObservable<T> Get<T>(string path, IReadOnlyDictionary<string, string>? headers = null)
        where T : IMessage<T>, new() => Await<T>(headers, with => webService.GetBytesAsObservable(address + path, with));

    /// <inheritdoc cref="Get"/>
    public IObservable<T> Post<T>(string path, IMessage request, IReadOnlyDictionary<string, string>? headers = null)
        where T : IMessage<T>, new() => Await<T>(headers, with => webService.PostBytesAsObservable(address + path, request.ToByteArray(), with));

    /// <summary>
    /// Sends a request that may change what the player owns. Whether it succeeds or fails, the inventory is fetched again after
    /// it.
    /// </summary>
    public IObservable<T> Change<T>(string path, IMessage request)
        where T : IMessage<T>, new() => Change(Post<T>(path, request));

    /// <inheritdoc cref="Change{T}(string, IMessage)"/>
    public IObservable<T> Change<T>(string path)
        where T : IMessage<T>, new() => Change(Get<T>(path));

    /// <summary>Checks whether the backend answers in time. Never fails.</summary>
    public IObservable<bool> Ping(string path) => webService.GetBytesAsObservable(address + path)
        .OrGiveUp()
        .Select(_ => true)
        .Catch(Observable.Return(false));

    private static IObservable<T> Await<T>(IReadOnlyDictionary<string, string>? headers, Func<IReadOnlyDictionary<string, string>, IObservable<byte[]>> ask)
        where T : IMessage<T>, new() => (headers is null ? WhenSignedIn() : Observable.Return(headers))
        .SelectMany(with => ask(with).OrGiveUp())
        .ConvertProtoResponse<T>();

    private static IObservable<IReadOnlyDictionary<string, string>> WhenSignedIn() => Observable.Defer(() => ServiceLocator.Resolve<SessionModel>()
        .AuthorizationId
        .FirstAsync(static id => id.Length > 0)
        .Select(static _ => ServerApiHelper.AuthorizedRequestHeaders));

    private IObservable<T> Change<T>(IObservable<T> request) => request.Finally(() => world.Post(Recount.Begin));
}
