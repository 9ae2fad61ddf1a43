using System.Net;
using System.Text;

namespace Borvane.Client.Services;

/// <summary>
/// Receives the link with which the platform answers a sign-in in the browser. Listens on this machine only, and only while a
/// sign-in is pending.
/// </summary>
public sealed class LoginLinks : Component
{
    /// <summary>The address to which the platform sends the browser back.</summary>
    public string Address { get; set; } = "http://127.0.0.1:47823/login/";

    private static readonly byte[] Thanks = Encoding.UTF8.GetBytes("<!doctype html><title>Borvane</title><h1>You can go back to the game.</h1>");

    private HttpListener? listener;

    /// <summary>Raised for each link, on the world's thread.</summary>
    public event Action<Uri>? LinkActivated;

    protected override void Started() => ServiceLocator.Resolve<AccessTokenModel>().LoginToken.Listen(this, token =>
    {
        if (token is null)
            Close();
        else if (listener is null)
            Open();
    });

    protected override void Destroyed() => Close();

    private void Open()
    {
        var opened = new HttpListener { Prefixes = { Address } };
        try
        {
            opened.Start();
        }
        catch (HttpListenerException error)
        {
            Log.Warning($"Players can't sign in through the browser: {error.Message}", this);
            return;
        }

        listener = opened;
        _ = Hear(opened);
    }

    private void Close()
    {
        listener?.Close();
        listener = null;
    }

    private async Task Hear(HttpListener opened)
    {
        var world = World;
        try
        {
            while (true)
            {
                var context = await opened.GetContextAsync().ConfigureAwait(false);

                // Any program on this machine may connect, and a request with a body may never end. A browser that opens the link
                // sends none.
                if (context.Request is { HttpMethod: "GET", HasEntityBody: false, Url: { } link })
                {
                    world.Post(() => LinkActivated?.Invoke(link));
                    Thank(context.Response);
                }
                else
                {
                    context.Response.Abort();
                }
            }
        }
        catch (Exception error) when (error is HttpListenerException or ObjectDisposedException or InvalidOperationException)
        {
            // The listener was closed, as no sign-in is pending any more.
        }
    }

    private static void Thank(HttpListenerResponse response)
    {
        try
        {
            // The link contains the access token, so the browser must neither cache it nor send it on as a referrer.
            response.Headers["Referrer-Policy"] = "no-referrer";
            response.Headers["Cache-Control"] = "no-store";
            response.ContentType = "text/html";
            response.Close(Thanks, willBlock: false);
        }
        catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
        {
            // The browser has disconnected before it got the page, which is no error.
        }
    }
}
