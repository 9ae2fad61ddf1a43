namespace Borvane.Engine;

/// <summary>A group of sounds with a common volume. That of the parent group applies to them too.</summary>
public sealed class AudioMixerGroup : DataAsset
{
    public AudioMixerGroup? Parent;

    /// <summary>Whether it gets quieter while others are loud, as music does. <see cref="Decibels"/> stays the same.</summary>
    public bool Yields;

    /// <summary>Its volume, which the player's settings replace.</summary>
    [Range(-80, 20)]
    public float Decibels;

    /// <summary>The factor for its samples.</summary>
    internal float Gain => MathF.Pow(10, Decibels / 20) * (Parent?.Gain ?? 1);
}

/// <summary>All groups, the master first. Each has one parameter: "vol_" with its name, in decibels.</summary>
public sealed class AudioMixer : DataAsset
{
    private const string Parameter = "vol_";

    public AudioMixerGroup[] Groups = [];

    /// <summary>False when there is no such parameter.</summary>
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
