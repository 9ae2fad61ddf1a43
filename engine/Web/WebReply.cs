using System.Text;

namespace Borvane.Engine;

/// <summary>What a web server answered.</summary>
public sealed record WebReply(int Status, byte[] Body, IReadOnlyDictionary<string, string> Headers)
{
    public string Text => Encoding.UTF8.GetString(Body);

    /// <summary>From the question to the first word of the answer.</summary>
    public TimeSpan Delay { get; init; }
}

/// <summary>A request that was not answered, or with something other than success.</summary>
public class WebRequestException(string error, WebReply? reply = null) : Exception(error)
{
    /// <summary>None when nobody answered.</summary>
    public WebReply? Reply => reply;

    /// <summary>0 when no reply came.</summary>
    public int Status => reply?.Status ?? 0;

    /// <summary>The reply's body.</summary>
    public string Text => reply?.Text ?? "";

    public IReadOnlyDictionary<string, string> Headers => reply?.Headers ?? new Dictionary<string, string>();
}
