namespace Borvane.Game.Abilities;

/// <summary>Who hears of changed tags, lower priorities first. Changes take effect at the next raising.</summary>
internal sealed class TagListeners
{
    private readonly List<(Action<ISet<GameplayTag>> Action, int Priority)> table = [];
    private (Action<ISet<GameplayTag>> Action, int Priority)[] ordered = [];
    private bool isChanged;

    public void Set(Action<ISet<GameplayTag>> action, int priority)
    {
        var index = table.FindIndex(entry => entry.Action == action);
        if (index < 0)
            table.Add((action, priority));
        else
            table[index] = (action, priority);

        isChanged = true;
    }

    public void Remove(Action<ISet<GameplayTag>> action) => isChanged |= table.RemoveAll(entry => entry.Action == action) > 0;

    public void Raise(ISet<GameplayTag> tags)
    {
        if (isChanged)
        {
            isChanged = false;
            ordered = [.. table.OrderBy(entry => entry.Priority)];
        }

        foreach (var (action, _) in ordered)
            action(tags);
    }
}
