using Borvane.Game.Abilities;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Quests;

namespace Borvane.Game.Core;

/// <summary>Play matches and finish at a rank or better.</summary>
public sealed class QuestPlayedMatch : AbstractQuestScriptableObject
{
    [Stored]
    private int rank;

    public int Rank => rank;

    public override QuestType QuestType => QuestType.TypePlayedMatchWithRanks;
}

/// <summary>Whether a quest for a rank requires heroes or abilities.</summary>
public enum QuestRankedMatchType
{
    Hero = 0,
    Ability = 1,
}

/// <summary>Finish at a rank with heroes of certain classes, or with or without certain abilities.</summary>
public sealed class QuestRankedMatch : AbstractQuestScriptableObject
{
    [Stored]
    private int rank;

    [Stored]
    private QuestRankedMatchType matchType;

    [Stored]
    private HeroClass[] heroClasses = [];

    [Stored]
    private AbilityId[] abilities = [];

    /// <summary>Whether the classes or abilities are required or forbidden.</summary>
    [Stored]
    private bool shouldIncludeType;

    public int Rank => rank;

    public IReadOnlyList<HeroClass> HeroClasses => heroClasses;

    public IReadOnlyList<AbilityId> Abilities => abilities;

    public bool ShouldIncludeType => shouldIncludeType;

    public override QuestType QuestType => matchType switch
    {
        QuestRankedMatchType.Hero => QuestType.TypeRankWithHeroes,
        QuestRankedMatchType.Ability => QuestType.TypeRankWithAbilities,
        _ => throw new ArgumentException($"Unhandled match type {matchType}"),
    };
}
