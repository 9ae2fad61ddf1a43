using Google.Protobuf;

namespace Borvane.Client.Services;

/// <summary>Reads what the backend answers.</summary>
public static class ProtoHelper
{
    /// <summary>Each body becomes a message; none at all, or an empty one, a message without values.</summary>
    public static IObservable<T> ConvertProtoResponse<T>(this IObservable<byte[]?> source)
        where T : IMessage<T>, new() => source.Select(body => body is null ? new T() : Parsers<T>.Parser.ParseFrom(body));

    private static class Parsers<T>
        where T : IMessage<T>, new()
    {
        public static readonly MessageParser<T> Parser = new(static () => new T());
    }
}
