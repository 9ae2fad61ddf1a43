using System.Reactive.Subjects;

namespace Borvane.Game.Match;

/// <summary>A report of the match server: on its way at once, whether or not anybody waits for the reply.</summary>
internal static class Report
{
    /// <summary>How long a reply is waited for.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    /// <summary>A report that is not taken is lost, and one line in the log says so.</summary>
    public static IObservable<WebReply> Send(string url, WebRequest request)
    {
        var log = World.Current.Log;
        return Send(request, static _ => { }, error => log.Warning($"The report to {url} was not taken: {error.Message}"));
    }

    public static IObservable<WebReply> Send(WebRequest request, Action<WebReply> taken, Action<Exception> refused)
    {
        var reply = new AsyncSubject<WebReply>();
        reply.Subscribe(taken, refused);
        request.Timeout(Patience, World.Current.Scheduler).Subscribe(reply);
        return reply;
    }
}
