using Borvane.Game.Items;
using Borvane.Protocol.Quests;

namespace Borvane.Game.Core;

/// <summary>Pick up items.</summary>
public sealed class QuestCollectCollectible : AbstractQuestScriptableObject
{
    [Stored]
    private CollectibleData[] collectibles = [];

    public IReadOnlyList<CollectibleData> Collectibles => collectibles;

    public override QuestType QuestType => QuestType.TypeCollectibleCollected;
}

/// <summary>Pick up a number of items in one match.</summary>
public sealed class QuestCollectCollectiblePerMatch : AbstractQuestScriptableObject
{
    [Stored]
    public int CollectAmount { get; private set; }

    [Stored]
    private CollectibleData[] collectibles = [];

    public IReadOnlyList<CollectibleData> Collectibles => collectibles;

    public override QuestType QuestType => QuestType.TypeCollectibleCollectedPerMatch;
}

/// <summary>Pick up a number of different items in one match.</summary>
public sealed class QuestCollectDifferentCollectiblePerMatch : AbstractQuestScriptableObject
{
    [Stored]
    public int CollectAmount { get; private set; }

    [Stored]
    private CollectibleData[] collectibles = [];

    public IReadOnlyList<CollectibleData> Collectibles => collectibles;

    public override QuestType QuestType => QuestType.TypeCollectDifferentCollectiblesPerMatch;
}
