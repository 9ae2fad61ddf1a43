using System.Diagnostics;
using System.Text;

namespace Borvane.Engine;

/// <summary>The reply of a web server.</summary>
public sealed record WebReply(int Status, byte[] Body, IReadOnlyDictionary<string, string> Headers)
{
    private readonly long arrival = Stopwatch.GetTimestamp();

    public string Text => Encoding.UTF8.GetString(Body);

    /// <summary>The time from the request to the headers of the reply.</summary>
    public TimeSpan Delay { get; init; }

    /// <summary>The time since the reply arrived. It waits for the world's next frame, which may take long while a scene loads.</summary>
    public TimeSpan Age => Stopwatch.GetElapsedTime(arrival);
}

/// <summary>A request that got no reply, or one without success.</summary>
public class WebRequestException(string error, WebReply? reply = null) : Exception(error)
{
    /// <summary>Null when no reply came.</summary>
    public WebReply? Reply => reply;

    /// <summary>0 when no reply came.</summary>
    public int Status => reply?.Status ?? 0;

    /// <summary>The reply's body.</summary>
    public string Text => reply?.Text ?? "";

    public IReadOnlyDictionary<string, string> Headers => reply?.Headers ?? new Dictionary<string, string>();
}
