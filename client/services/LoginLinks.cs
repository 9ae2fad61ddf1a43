using System.Net;
using System.Text;

namespace Borvane.Client.Services;

/// <summary>
/// Hears the link with which the platform answers a sign-in in the browser: on this machine only, and only while a sign-in waits.
/// </summary>
public sealed class LoginLinks : Component
{
    /// <summary>Where the platform sends the browser back to.</summary>
    public string Address { get; set; } = "http://127.0.0.1:47823/login/";

    private static readonly byte[] Thanks = Encoding.UTF8.GetBytes("<!doctype html><title>Borvane</title><h1>You can go back to the game.</h1>");

    private HttpListener? listener;

    /// <summary>Each link, in the world's own time.</summary>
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
            Log.Warning($"Nobody can sign in through the browser: {error.Message}", this);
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

                // Anything on this machine may call here, and who sends a body may never end it. A browser that brings a link has none.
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
            // It was closed: nobody waits for a link any longer.
        }
    }

    private static void Thank(HttpListenerResponse response)
    {
        try
        {
            // What the link holds must not stay in the page, or go on from there.
            response.Headers["Referrer-Policy"] = "no-referrer";
            response.Headers["Cache-Control"] = "no-store";
            response.ContentType = "text/html";
            response.Close(Thanks, willBlock: false);
        }
        catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
        {
            // The browser has gone. The next one may bring the link.
        }
    }
}
