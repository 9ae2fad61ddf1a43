using Google.Protobuf;

namespace Borvane.Game.Core;

/// <summary>Converts messages to and from the Base64 text in which player sessions and settings store them.</summary>
public static class MessageText
{
    public static string Write(IMessage message) => message.ToByteString().ToBase64();

    /// <summary>Reads a message. Logs an error and returns null if the text can't be read.</summary>
    public static T? Read<T>(MessageParser<T> parser, string text)
        where T : class, IMessage<T>
    {
        try
        {
            return parser.ParseFrom(Convert.FromBase64String(text));
        }
        catch (Exception error) when (error is FormatException or InvalidProtocolBufferException)
        {
            World.Current.Log.Error($"A text is not a valid {typeof(T).Name}: {error.Message}");
            return null;
        }
    }
}
