using Borvane.Protocol.Quests;

namespace Borvane.Game.Core;

/// <summary>One quest: what to do, how often, and what it is worth.</summary>
public abstract class AbstractQuestScriptableObject : DataAsset, IProtoConvertible<QuestData>, IAssetIdProvider<QuestId, QuestRepository>
{
    [Stored]
    public QuestId QuestId { get; private set; } = null!;

    [Stored]
    public QuestCategory QuestCategory { get; private set; }

    [Stored]
    private ItemQuantity[] rewards = [];

    /// <summary>The progress that completes the quest.</summary>
    [Stored]
    public float Progress { get; private set; }

    /// <summary>Season experience that it grants; above 0 it is a season quest.</summary>
    [Stored]
    public int SeasonCurrencyQty { get; private set; }

    public IReadOnlyList<ItemQuantity> Rewards => rewards;

    public virtual string Id => QuestId.Id;

    public virtual QuestId IdAsset => QuestId;

    public abstract QuestType QuestType { get; }

    public virtual QuestData Convert() => this.ToBorvaneQuest(populateItemData: true);
}
