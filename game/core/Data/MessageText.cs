using Google.Protobuf;

namespace Borvane.Game.Core;

/// <summary>Messages in the text form in which player sessions and settings keep them.</summary>
public static class MessageText
{
    public static string Write(IMessage message) => message.ToByteString().ToBase64();

    /// <summary>None, with a line in the log, when the text is no such message.</summary>
    public static T? Read<T>(MessageParser<T> parser, string text)
        where T : class, IMessage<T>
    {
        try
        {
            return parser.ParseFrom(Convert.FromBase64String(text));
        }
        catch (Exception error) when (error is FormatException or InvalidProtocolBufferException)
        {
            World.Current.Log.Error($"A text that should be a {typeof(T).Name} can't be read: {error.Message}");
            return null;
        }
    }
}
