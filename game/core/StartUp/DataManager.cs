using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Game.Core;

/// <summary>Registers the shared repositories before any other component of the first scene is initialized.</summary>
[StepOrder(ScriptExecutionOrderConstants.DATA_MANAGER)]
public sealed class DataManager : Singleton<DataManager>
{
    public CharacterRepository CharacterRepository { get; init; } = null!;

    public AbilityRepository AbilityRepository { get; init; } = null!;

    public ItemRepository ItemRepository { get; init; } = null!;

    public PerkRepository PerkRepository { get; init; } = null!;

    public QuestRepository QuestRepository { get; init; } = null!;

    public QuestsConfig QuestsConfig { get; init; } = null!;

    protected override void Created()
    {
        base.Created();
        if (Instance != this)
            return;

        ServiceLocator.Register<ICharacterRepository>(CharacterRepository);
        ServiceLocator.Register<IAbilityRepository>(AbilityRepository);
        ServiceLocator.Register<IItemRepository>(ItemRepository);
        ServiceLocator.Register<IPerkRepository>(PerkRepository);
        ServiceLocator.Register<IQuestRepository>(QuestRepository);
        ServiceLocator.Register(QuestsConfig);
    }

    protected override void Destroyed()
    {
        if (IsTheOne)
        {
            ServiceLocator.Unregister<ICharacterRepository>();
            ServiceLocator.Unregister<IAbilityRepository>();
            ServiceLocator.Unregister<IItemRepository>();
            ServiceLocator.Unregister<IPerkRepository>();
            ServiceLocator.Unregister<IQuestRepository>();
            ServiceLocator.Unregister<QuestsConfig>();
        }

        base.Destroyed();
    }
}
