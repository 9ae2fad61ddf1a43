using Borvane.Protocol.Match;
using Borvane.Protocol.Quests;

namespace Borvane.Game.Match;

/// <summary>Used without a backend: sends nothing, and always reports success.</summary>
public sealed class EmbeddedServerMatchResultService : IServerMatchResultService
{
    private const int Ok = 200;

    public IObservable<WebReply> SendMatchResult(MatchSummary? summary) => Answer();

    public IObservable<WebReply> SendQuestProgress(QuestSummary? summary) => Answer();

    private static IObservable<WebReply> Answer() => Observable.Return(new WebReply(Ok, [], new Dictionary<string, string>()));
}
