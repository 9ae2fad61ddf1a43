using Borvane.Protocol.Quests;

namespace Borvane.Game.Core;

/// <summary>One quest: what to do, how often, and what it is worth.</summary>
public abstract class AbstractQuestScriptableObject : DataAsset, IProtoConvertible<QuestData>, IAssetIdProvider<QuestId, QuestRepository>
{
    [Stored]
    private QuestId questId = null!;

    [Stored]
    private QuestCategory questCategory;

    [Stored]
    private ItemQuantity[] rewards = [];

    [Stored]
    private float progress;

    [Stored]
    private int seasonCurrencyQty;

    public QuestId QuestId => questId;

    public QuestCategory QuestCategory => questCategory;

    public IReadOnlyList<ItemQuantity> Rewards => rewards;

    /// <summary>How much completes the quest.</summary>
    public float Progress => progress;

    /// <summary>Season experience that it grants; above 0 it is a season quest.</summary>
    public int SeasonCurrencyQty => seasonCurrencyQty;

    public virtual string Id => questId.Id;

    public virtual QuestId IdAsset => questId;

    public abstract QuestType QuestType { get; }

    public virtual QuestData Convert() => this.ToBorvaneQuest(populateItemData: true);
}
