using Google.Protobuf;

namespace Borvane.Client.Services;

/// <summary>Reads what the backend answers.</summary>
public static class ProtoHelper
{
    /// <summary>
    /// Parses each body as a message. An empty or missing body gives a message without values; one that can't be parsed fails with a
    /// <see cref="RefusedReplyException"/>.
    /// </summary>
    public static IObservable<T> ConvertProtoResponse<T>(this IObservable<byte[]?> source)
        where T : IMessage<T>, new() => source.Select(body => body is null ? new T() : Read<T>(body));

    private static T Read<T>(byte[] body)
        where T : IMessage<T>, new()
    {
        try
        {
            var message = Parsers<T>.Parser.ParseFrom(body);
            return IsSentTwice(body, message) ? Parsers<T>.Parser.ParseFrom(body, 0, body.Length / 2) : message;
        }
        catch (InvalidProtocolBufferException error)
        {
            throw new RefusedReplyException($"The backend's answer is not a valid {typeof(T).Name}: {error.Message}");
        }
    }

    /// <summary>
    /// Detects a body that was sent twice in a row: parsed as one message, all of its lists would hold their entries twice. A list of two
    /// equal entries looks alike, but there every byte is needed.
    /// </summary>
    private static bool IsSentTwice(ReadOnlySpan<byte> body, IMessage message)
    {
        var half = body.Length / 2;
        return body.Length % 2 == 0 && body[..half].SequenceEqual(body[half..]) && message.CalculateSize() < body.Length;
    }

    private static class Parsers<T>
        where T : IMessage<T>, new()
    {
        public static readonly MessageParser<T> Parser = new(static () => new T());
    }
}
