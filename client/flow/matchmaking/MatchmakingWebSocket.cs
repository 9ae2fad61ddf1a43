using System.Reactive.Subjects;
using Borvane.Protocol.Matchmaking;
using Google.Protobuf;
using MessageCase = Borvane.Protocol.Matchmaking.MatchmakingMessage.MessageOneofCase;

namespace Borvane.Client.Flow.Matchmaking;

/// <summary>
/// Talks to the matchmaking service. A reply has the number of its request; the service also sends messages of its own.
/// </summary>
/// <param name="connect">Makes a connection to an address, but doesn't open it.</param>
public sealed class MatchmakingWebSocket(Func<string, IWebChannel> connect)
{
    public const int HEARTBEAT_PERIOD_SECONDS = 5;
    public const int REQUEST_TIMEOUT_SECONDS = 5;

    private readonly Dictionary<uint, AsyncSubject<MatchmakingMessage>> pendingRequests = [];
    private readonly Dictionary<MessageCase, Subject<MatchmakingMessage>> messageListenerSubjects = [];
    private IWebChannel? webSocket;
    private uint currentSequenceId;
    private IDisposable? timerDisposable;

    /// <summary>Emits true once messages can be sent. An open connection is kept, even if it leads to another address.</summary>
    /// <param name="isNew">Whether this is another connection, which has to authenticate first.</param>
    public IObservable<bool> Connect(string uri, out bool isNew)
    {
        isNew = webSocket is not { IsOpen: true };
        if (!isNew)
            return Observable.Return(true);

        Close();
        currentSequenceId = 0;
        var fresh = webSocket = connect(uri);
        fresh.Received += OnBinary;
        fresh.Closed += Lose;
        return Observable.Create<bool>(observer =>
        {
            void Open()
            {
                timerDisposable = World.Current.Every(HEARTBEAT_PERIOD_SECONDS).Subscribe(_ => SendMessage(new()));
                observer.OnNext(true);
                observer.OnCompleted();
            }

            void Fail() => observer.OnError(Loss());

            fresh.Opened += Open;
            fresh.Closed += Fail;
            fresh.Open();
            return () =>
            {
                fresh.Opened -= Open;
                fresh.Closed -= Fail;
            };
        });
    }

    /// <summary>Sends at once; the stream emits the reply, or fails after some seconds without one.</summary>
    public IObservable<MatchmakingMessage> SendMessage(MatchmakingMessage message)
    {
        if (webSocket is not { IsOpen: true } open)
            return Observable.Throw<MatchmakingMessage>(new InvalidOperationException("WebSocket is not open"));

        message.SequenceId = currentSequenceId++;
        var reply = pendingRequests[message.SequenceId] = new();
        open.Send(message.ToByteArray());
        return reply.Timeout(TimeSpan.FromSeconds(REQUEST_TIMEOUT_SECONDS), World.Current.Scheduler);
    }

    /// <summary>Every message of a kind, until the connection is closed.</summary>
    public IObservable<MatchmakingMessage> ListenForMessage(MessageCase messageCase)
    {
        if (!messageListenerSubjects.TryGetValue(messageCase, out var listeners))
            messageListenerSubjects[messageCase] = listeners = new();

        return listeners;
    }

    /// <summary>Closes the connection. All streams that wait for messages complete.</summary>
    public void Close() => End(static waiting => waiting.OnCompleted());

    private static IOException Loss() => new("The connection to the matchmaking service was lost.");

    /// <summary>Handles a connection that was closed from outside. All streams that wait for messages fail.</summary>
    private void Lose() => End(static waiting => waiting.OnError(Loss()));

    private void End(Action<IObserver<MatchmakingMessage>> tell)
    {
        IObserver<MatchmakingMessage>[] waiting = [.. pendingRequests.Values, .. messageListenerSubjects.Values];
        pendingRequests.Clear();
        messageListenerSubjects.Clear();
        timerDisposable?.Dispose();
        timerDisposable = null;
        var closed = webSocket;
        webSocket = null;
        closed?.Dispose();
        Array.ForEach(waiting, tell);
    }

    private void OnBinary(byte[] data)
    {
        MatchmakingMessage message;
        try
        {
            message = MatchmakingMessage.Parser.ParseFrom(data);
        }
        catch (InvalidProtocolBufferException error)
        {
            World.Current.Log.Warning($"The matchmaking service sent {data.Length} bytes that can't be read: {error.Message}");
            return;
        }

        if (messageListenerSubjects.TryGetValue(message.MessageCase, out var listeners))
            listeners.OnNext(message);

        if (!message.IsResponse || !pendingRequests.Remove(message.SequenceId, out var request))
            return;

        request.OnNext(message);
        request.OnCompleted();
    }
}
