namespace Borvane.Engine;

/// <summary>Sounds that are made louder and softer together. The level of the group above works on them too.</summary>
public sealed class AudioMixerGroup : DataAsset
{
    public AudioMixerGroup? Parent;

    /// <summary>It steps back while others are loud, as music does. The level that the player set stays as it is.</summary>
    public bool Yields;

    /// <summary>Its level; the player's own once he has set it.</summary>
    [Range(-80, 20)]
    public float Decibels;

    /// <summary>The factor for its samples.</summary>
    internal float Gain => MathF.Pow(10, Decibels / 20) * (Parent?.Gain ?? 1);
}

/// <summary>All groups, the master first. Each has one parameter, "vol_" and its name, in decibels.</summary>
public sealed class AudioMixer : DataAsset
{
    private const string Parameter = "vol_";

    public AudioMixerGroup[] Groups = [];

    /// <summary>Whether there is such a parameter.</summary>
    public bool TryGet(string parameter, out float value)
    {
        var group = Find(parameter);
        value = group?.Decibels ?? 0;
        return group is not null;
    }

    /// <inheritdoc cref="TryGet"/>
    public bool TrySet(string parameter, float value)
    {
        if (Find(parameter) is not { } group)
            return false;

        group.Decibels = value;
        return true;
    }

    private AudioMixerGroup? Find(string parameter)
    {
        foreach (var group in Groups)
        {
            if (parameter.StartsWith(Parameter, StringComparison.Ordinal) && parameter.AsSpan(Parameter.Length).SequenceEqual(group.AssetName))
                return group;
        }

        return null;
    }
}
