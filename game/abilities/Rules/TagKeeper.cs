namespace Borvane.Game.Abilities;

/// <summary>Keeps the set of tags that a character's active effects grant, and notifies its listeners of changes.</summary>
internal sealed class TagKeeper(IList<GameplayEffectContainer> effects, ISet<GameplayTag> granted)
{
    private readonly List<GameplayTag> previous = [];
    private readonly List<GameplayTag> present = [];
    private readonly PriorityListeners<Action<ISet<GameplayTag>>> listeners = new();
    private bool hasChanged;

    public void Listen(Action<ISet<GameplayTag>> action, int priority) => listeners.Set(action, priority);

    public void Forget(Action<ISet<GameplayTag>> action) => listeners.Remove(action);

    /// <summary>Called before the effects change.</summary>
    public void Begin() => Collect(previous);

    /// <summary>Called after the effects have changed.</summary>
    public void End()
    {
        Collect(present);
        hasChanged |= !AreEqual(present, previous);

        // Writing to a synced set costs time even when nothing has changed.
        if (AreEqual(present, granted))
            return;

        granted.Clear();
        foreach (var tag in present)
            granted.Add(tag);
    }

    /// <summary>Notifies the listeners if tags have changed since the last time.</summary>
    public void Tell()
    {
        if (hasChanged)
            TellAgain();
    }

    public void TellAgain()
    {
        hasChanged = false;
        foreach (var listener in listeners.InOrder)
            listener(granted);
    }

    public bool Meet(GameplayTagRequirements requirements)
    {
        foreach (var tag in requirements.MustIncludeTags ?? [])
        {
            if (!granted.Contains(tag))
                return false;
        }

        foreach (var tag in requirements.MustExcludeTags ?? [])
        {
            if (granted.Contains(tag))
                return false;
        }

        return true;
    }

    private void Collect(List<GameplayTag> into)
    {
        into.Clear();
        for (var i = 0; i < effects.Count; i++)
        {
            var spec = effects[i].spec;
            if (!spec.IsActive)
                continue;

            foreach (var tag in spec.GameplayEffect.GameplayEffectTags.GrantedTags)
            {
                if (!into.Contains(tag))
                    into.Add(tag);
            }
        }
    }

    private static bool AreEqual(List<GameplayTag> tags, ICollection<GameplayTag> others)
    {
        if (tags.Count != others.Count)
            return false;

        foreach (var tag in tags)
        {
            if (!others.Contains(tag))
                return false;
        }

        return true;
    }
}
