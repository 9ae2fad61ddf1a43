using Google.Protobuf;

namespace Borvane.Client.Services;

/// <summary>Reads what the backend answers.</summary>
public static class ProtoHelper
{
    /// <summary>
    /// Each body becomes a message; none at all, or an empty one, a message without values. One that is cut or speaks of something else
    /// fails with a <see cref="RefusedReplyException"/>.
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
            throw new RefusedReplyException($"The backend's answer is no {typeof(T).Name}: {error.Message}");
        }
    }

    /// <summary>
    /// Who sends a body twice fills each of its lists twice. All else in it then stands there once too often, unlike in a list of two
    /// equal things.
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
