using System.Net;
using System.Net.WebSockets;
using System.Text;
using Borvane.Engine;
using Web;
using WebRequest = Borvane.Engine.WebRequest;

namespace Borvane.Tests.Foundation;

public sealed class WebServiceTests : IDisposable
{
    private readonly World world = new();
    private readonly HttpListener server = new();
    private readonly string address = $"http://127.0.0.1:{FreePort()}/";
    private readonly List<string> lines = [];
    private readonly WebService web = new();
    private volatile string? receivedByServer;

    public WebServiceTests()
    {
        world.Log.Written += line => lines.Add($"{line.Level} {line.Text}");
        server.Prefixes.Add(address);
        server.Start();
        server.GetContextAsync().ContinueWith(Answer, TaskScheduler.Default);
    }

    public void Dispose()
    {
        server.Close();
        world.Dispose();
    }

    [Fact]
    public void A_response_arrives_on_the_thread_of_the_world_and_headers_are_sent_unchanged()
    {
        var headers = new Dictionary<string, string> { ["Authorization"] = "plain-token", ["Content-Type"] = "application/x-protobuf" };
        var progress = new Progress();
        var reply = Request(() => web.GetAsObservable(address + "echo", headers, progress));

        Assert.Equal("GET plain-token application/x-protobuf []", reply);
        Assert.Equal(1, progress.Last);
        Assert.Equal([$"Information <color=green>GET {address}echo</color>"], lines);
    }

    [Fact]
    public void Texts_are_posted_as_a_form_by_default()
    {
        Assert.Equal("POST  application/x-www-form-urlencoded [a=1]", Request(() => web.PostAsObservable(address, "a=1")));
        Assert.Equal("POST  text/plain [ü]", Request(() => web.PostAsObservable(address, "ü", "text/plain")));
        Assert.Contains("name=match-id\r\n\r\nm1\r\n", Request(() => WebRequest.PostForm(address, ("match-id", "m1"))).Text);
        Assert.Equal("HEAD", Request(() => WebRequest.Head(address)).Headers["X-Method"]);
    }

    [Fact]
    public void A_failed_request_is_logged_each_time_and_its_error_contains_the_response()
    {
        var request = world.Run(() => web.GetBytesAsObservable(address + "403"));
        var error = Assert.IsType<WebRequestException>(Fail(() => request));
        Fail(() => request);

        Assert.Equal((403, "GET   []", "GET"), (error.Status, error.Text, error.Headers["x-method"]));
        Assert.Equal([$"Information <color=green>GET {address}403</color>", $"Error {address}403: 403 Forbidden", $"Error {address}403: 403 Forbidden"], lines);

        server.Close();
        Assert.Equal(0, Assert.IsType<WebRequestException>(Fail(() => request)).Status);
        Assert.Equal(0, Assert.IsType<WebRequestException>(Fail(() => WebRequest.Get("no address"))).Status);
    }

    /// <summary>The server closes the connection properly, drops it, or refuses it.</summary>
    [Theory]
    [InlineData("close", "opened hello closed")]
    [InlineData("abort", "opened closed")]
    [InlineData("403", "closed")]
    public void A_channel_reports_when_it_is_closed_by_the_server(string end, string expected)
    {
        var events = new List<string>();
        using var channel = world.Run(() => web.Connect(address.Replace("http", "ws") + end));
        channel.Opened += () => events.Add("opened");
        channel.Received += frame => events.Add(Encoding.UTF8.GetString(frame));
        channel.Closed += () => events.Add("closed");
        channel.Open();
        Assert.True(SpinWait.SpinUntil(() =>
        {
            world.Step(0.01);
            return events.Contains("closed");
        }, TimeSpan.FromSeconds(10)));
        Assert.Equal(expected, string.Join(' ', events));
        Assert.False(channel.IsOpen);
    }

    [Fact]
    public void Frames_sent_before_a_channel_closes_still_arrive()
    {
        var isOpen = false;
        var channel = world.Run(() => web.Connect(address.Replace("http", "ws") + "listen"));
        channel.Opened += () => isOpen = true;
        channel.Open();
        Assert.True(SpinWait.SpinUntil(() =>
        {
            world.Step(0.01);
            return isOpen;
        }, TimeSpan.FromSeconds(10)));
        channel.Send("leave"u8.ToArray());
        channel.Send("now"u8.ToArray());
        channel.Dispose();
        SpinWait.SpinUntil(() => receivedByServer is not null, TimeSpan.FromSeconds(10));
        Assert.Equal("leave now", receivedByServer);
    }

    private static int FreePort()
    {
        using var probe = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    private T Request<T>(Func<IObservable<T>> request)
    {
        var (reply, error) = Await(request);
        Assert.Null(error);
        return reply!;
    }

    private Exception? Fail<T>(Func<IObservable<T>> request) => Await(request).Error;

    /// <summary>Steps the world until the local server has answered, for a few seconds at most.</summary>
    private (T? Reply, Exception? Error) Await<T>(Func<IObservable<T>> request)
    {
        T? reply = default;
        Exception? error = null;
        var isOver = false;
        world.Run(() => request().Subscribe(
            value => reply = World.CurrentOrNone == world ? value : default,
            failure =>
            {
                error = failure;
                isOver = true;
            },
            () => isOver = true));
        Assert.True(SpinWait.SpinUntil(() =>
        {
            world.Step(0.01);
            return isOver;
        }, TimeSpan.FromSeconds(10)));
        return (reply, error);
    }

    /// <summary>Answers with the received request, and with the status that is given in the path.</summary>
    private void Answer(Task<HttpListenerContext> context)
    {
        if (!context.IsCompletedSuccessfully)
            return;

        server.GetContextAsync().ContinueWith(Answer, TaskScheduler.Default);
        var request = context.Result.Request;
        if (request.IsWebSocketRequest && !int.TryParse(request.Url!.AbsolutePath.Trim('/'), out _))
        {
            _ = AnswerWebSocket(context.Result);
            return;
        }

        var response = context.Result.Response;
        using var body = new StreamReader(request.InputStream, Encoding.UTF8);
        var text = $"{request.HttpMethod} {request.Headers["Authorization"]} {request.Headers["Content-Type"]} [{body.ReadToEnd()}]";
        response.StatusCode = int.TryParse(request.Url!.AbsolutePath.Trim('/'), out var status) ? status : 200;
        response.AddHeader("X-Method", request.HttpMethod);
        if (request.HttpMethod != "HEAD")
            response.OutputStream.Write(Encoding.UTF8.GetBytes(text));

        response.Close();
    }

    private async Task AnswerWebSocket(HttpListenerContext context)
    {
        using var socket = (await context.AcceptWebSocketAsync(null)).WebSocket;
        if (context.Request.Url!.AbsolutePath == "/listen")
        {
            await Listen(socket);
            return;
        }

        if (context.Request.Url!.AbsolutePath == "/abort")
        {
            socket.Abort();
            return;
        }

        await socket.SendAsync("hello"u8.ToArray(), WebSocketMessageType.Text, true, default);
        await socket.CloseAsync(WebSocketCloseStatus.NormalClosure, null, default);
    }

    /// <summary>Keeps all frames that come before the client closes the connection.</summary>
    private async Task Listen(WebSocket socket)
    {
        var frames = new List<string>();
        var frame = new byte[100];
        try
        {
            while (await socket.ReceiveAsync(frame, default) is { MessageType: WebSocketMessageType.Binary } received)
                frames.Add(Encoding.UTF8.GetString(frame, 0, received.Count));
        }
        catch (WebSocketException error)
        {
            frames.Add(error.Message);
        }

        receivedByServer = string.Join(' ', frames);
    }

    private sealed class Progress : IProgress<float>
    {
        public float Last { get; private set; }

        public void Report(float value) => Last = value;
    }
}
