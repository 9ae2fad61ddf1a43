namespace Borvane.Game.Core;

/// <summary>Every quest by its id.</summary>
public interface IQuestRepository : IReadOnlyDictionary<string, AbstractQuestScriptableObject>;

/// <inheritdoc cref="IQuestRepository"/>
public sealed class QuestRepository : IdRepository<AbstractQuestScriptableObject>, IQuestRepository
{
    protected override void InitDictionary() => dictionary = items.ToDictionary(quest => quest.Id);
}
