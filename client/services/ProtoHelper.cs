using Google.Protobuf;

namespace Borvane.Client.Services;

/// <summary>Parses the backend's replies.</summary>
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
            return Parsers<T>.Parser.ParseFrom(body);
        }
        catch (InvalidProtocolBufferException error)
        {
            throw new RefusedReplyException($"The backend's answer is not a valid {typeof(T).Name}: {error.Message}");
        }
    }

    private static class Parsers<T>
        where T : IMessage<T>, new()
    {
        public static readonly MessageParser<T> Parser = new(static () => new T());
    }
}
