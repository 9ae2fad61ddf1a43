using Borvane.Game.Core;

namespace Borvane.Client.Progression;

/// <summary>The texts of all quests, by quest id, and what a watched video adds to a reward.</summary>
public interface IQuestClientRepository : IReadOnlyDictionary<string, AbstractQuestClientData>
{
    /// <summary>In percent.</summary>
    int GetMinEmbeddedQuestRewardBoost();

    /// <inheritdoc cref="GetMinEmbeddedQuestRewardBoost"/>
    int GetMaxEmbeddedQuestRewardBoost();

    /// <inheritdoc cref="GetMinEmbeddedQuestRewardBoost"/>
    float GetRandomEmbeddedQuestRewardBoost();
}

/// <inheritdoc cref="IQuestClientRepository"/>
public sealed class QuestClientRepository : ScriptableRepository<string, AbstractQuestClientData>, IQuestClientRepository
{
    [Stored]
    private QuestRewardBoostData[] embeddedQuestRewardBoost = [];

    public int GetMinEmbeddedQuestRewardBoost() => embeddedQuestRewardBoost.Min(boost => boost.Percentage);

    public int GetMaxEmbeddedQuestRewardBoost() => embeddedQuestRewardBoost.Max(boost => boost.Percentage);

    public float GetRandomEmbeddedQuestRewardBoost()
    {
        var left = World.Current.Random.Range(0, embeddedQuestRewardBoost.Sum(boost => boost.Chance));
        foreach (var boost in embeddedQuestRewardBoost)
        {
            left -= boost.Chance;
            if (left < 0)
                return boost.Percentage;
        }

        return 1;
    }

    protected override void InitDictionary() => dictionary = items.ToDictionary(quest => quest.QuestId.Id);
}

/// <summary>A possible increase of a quest's rewards after a video.</summary>
public struct QuestRewardBoostData
{
    public int Percentage;

    /// <summary>Its weight in the random choice.</summary>
    public int Chance;
}
