using System.Reactive.Subjects;

namespace Borvane.Game.Match;

/// <summary>Sends the reports of the match server at once, even if nobody subscribes to the reply.</summary>
internal static class Report
{
    /// <summary>How long to wait for a reply.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    /// <summary>Sends a report. If that fails, it is logged and not tried again.</summary>
    public static IObservable<WebReply> Send(string url, WebRequest request)
    {
        var log = World.Current.Log;
        return Send(request, static _ => { }, error => log.Warning($"The report to {url} was not accepted: {error.Message}"));
    }

    public static IObservable<WebReply> Send(WebRequest request, Action<WebReply> taken, Action<Exception> refused)
    {
        var reply = new AsyncSubject<WebReply>();
        reply.Subscribe(taken, refused);
        request.Timeout(Patience, World.Current.Scheduler).Subscribe(reply);
        return reply;
    }
}
