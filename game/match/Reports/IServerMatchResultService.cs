using Borvane.Protocol.Match;
using Borvane.Protocol.Quests;

namespace Borvane.Game.Match;

/// <summary>Tells the backend how a match went. Reports are sent even if nobody subscribes to the reply.</summary>
public interface IServerMatchResultService
{
    IObservable<WebReply> SendMatchResult(MatchSummary? summary);

    IObservable<WebReply> SendQuestProgress(QuestSummary? summary);
}
