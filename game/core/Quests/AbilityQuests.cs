using Borvane.Game.Abilities;
using Borvane.Protocol.Quests;

namespace Borvane.Game.Core;

/// <summary>Eliminate opponents with certain abilities, or with any if none is listed.</summary>
public sealed class QuestKillWithAbility : AbstractQuestScriptableObject
{
    [Stored]
    private AbilityId[] abilities = [];

    public IReadOnlyList<AbilityId> Abilities => abilities;

    public override QuestType QuestType => QuestType.TypeKillWithAbility;
}

/// <summary>Eliminate a number of opponents in one match.</summary>
public sealed class QuestKillWithAbilityPerMatch : AbstractQuestScriptableObject
{
    [Stored]
    public int KillCount { get; private set; }

    [Stored]
    private AbilityId[] abilities = [];

    public IReadOnlyList<AbilityId> Abilities => abilities;

    public override QuestType QuestType => QuestType.TypeKillWithAbilityPerMatch;
}

/// <summary>Deal damage with certain abilities.</summary>
public sealed class QuestDamageWithAbility : AbstractQuestScriptableObject
{
    [Stored]
    private AbilityId[] abilities = [];

    public IReadOnlyList<AbilityId> Abilities => abilities;

    public override QuestType QuestType => QuestType.TypeDamageWithAbility;
}

/// <summary>Deal an amount of damage in one match.</summary>
public sealed class QuestDamageDealtPerMatch : AbstractQuestScriptableObject
{
    [Stored]
    public float DamageAmount { get; private set; }

    [Stored]
    private AbilityId[] abilities = [];

    public IReadOnlyList<AbilityId> Abilities => abilities;

    public override QuestType QuestType => QuestType.TypeDamageDealtPerMatch;
}

/// <summary>Use hero abilities successfully.</summary>
public sealed class QuestHeroAbilityExecution : AbstractQuestScriptableObject
{
    [Stored]
    private AbilityId[] abilities = [];

    public IReadOnlyList<AbilityId> Abilities => abilities;

    public override QuestType QuestType => QuestType.TypeHeroAbilityExecuted;
}

/// <summary>Regain an amount of health in one match.</summary>
public sealed class QuestHealthRecoveredPerMatch : AbstractQuestScriptableObject
{
    [Stored]
    public float HealAmount { get; private set; }

    public override QuestType QuestType => QuestType.TypeHealthRecoveredPerMatch;
}
