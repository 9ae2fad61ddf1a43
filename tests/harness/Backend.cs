using System.Collections.Concurrent;
using System.Net;
using System.Text;
using Mixed;

namespace Borvane.Tests;

/// <summary>A request that a backend has received.</summary>
public sealed record ReceivedRequest(string Path, string? Key, string? Type, byte[] Body)
{
    public string Text => Encoding.UTF8.GetString(Body);
}

/// <summary>Simulates all web services to which a match server reports, on a loopback address of its own.</summary>
public sealed class Backend : IDisposable
{
    private const int Port = 18_081;
    private const int MatchmakingPort = 8081;
    private static int count;

    private readonly HttpListener listener = new();
    private readonly ConcurrentQueue<ReceivedRequest> received = [];
    private readonly bool answers;

    /// <param name="answers">Whether it responds. Otherwise it only accepts requests.</param>
    public Backend(bool answers = true)
    {
        this.answers = answers;

        // Several test runs may run at the same time.
        var host = $"127.{1 + Environment.ProcessId / 250 % 250}.{Environment.ProcessId % 250}.{Interlocked.Increment(ref count)}";
        var address = $"http://{host}:{Port}";
        Profile = new()
        {
            MetaServer = new() { Hostname = host, Port = Port },
            AppAnalytics = new()
            {
                Endpoint = address,
                AppId = "game",
                AppAuthorization = "relay-key",
                AttributionCustomEventsUrl = $"{address}/events",
                AttributionSdkKey = "attribution-key",
            },
        };
        listener.Prefixes.Add($"{address}/");
        listener.Prefixes.Add($"http://{host}:{MatchmakingPort}/");
        listener.Start();
        _ = Listen();
    }

    /// <summary>The profile of a server that uses this backend.</summary>
    public Profile Profile { get; }

    /// <summary>
    /// Waits up to 10 seconds until a path has received this number of reports. The worlds are not stepped during that time.
    /// </summary>
    public IReadOnlyList<ReceivedRequest> Await(string path, int reports = 1)
    {
        if (!SpinWait.SpinUntil(() => At().Count() >= reports, TimeSpan.FromSeconds(10)))
            throw new TimeoutException($"{path} has received {At().Count()} of {reports} reports.");

        return [.. At()];

        IEnumerable<ReceivedRequest> At() => received.Where(each => each.Path == path);
    }

    public void Dispose() => listener.Close();

    private async Task Listen()
    {
        try
        {
            while (true)
            {
                var exchange = await listener.GetContextAsync().ConfigureAwait(false);
                var request = exchange.Request;
                using var body = new MemoryStream();
                await request.InputStream.CopyToAsync(body).ConfigureAwait(false);
                var key = request.Headers["Authorization"] ?? request.Headers["X-Api-Key"];
                received.Enqueue(new(request.Url!.AbsolutePath, key, request.ContentType, body.ToArray()));
                if (answers)
                    exchange.Response.Close();
            }
        }
        catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
        {
            // The listener was closed.
        }
    }
}
