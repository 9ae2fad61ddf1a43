using Borvane.Engine;
using WQZ.Utility;

namespace WQZ.Audio;

/// <summary>Groups of sounds: their tree, how loud each is, and which are muted.</summary>
public sealed partial class AudioManager
{
    private readonly Dictionary<string, float> defaultVolumeLevels = [];
    private readonly HashSet<AudioMixerGroup> mutedGroups = [];
    private readonly HashSet<AudioMixerGroup> tempMutedGroups = [];
    private readonly List<string> audioGroupNames = [];
    private AudioMixer mixer = null!;
    private TreeNode<AudioMixerGroup>? masterNode;

    /// <summary>In the order of the mixer.</summary>
    public IReadOnlyList<string> AudioGroupNames => audioGroupNames;

    /// <summary>In decibels.</summary>
    public float GetAudioGroupVolume(string groupName) => mixer.TryGet(VolumeParameter + groupName, out var volume) ? volume : MUTED_VOLUME;

    public void SetAudioGroupVolume(string groupName, float value) => mixer.TrySet(VolumeParameter + groupName, value);

    /// <summary>Saves the current level, to return to it later.</summary>
    public void SaveDefaultVolumeLevel(string groupName)
    {
        if (mixer.TryGet(VolumeParameter + groupName, out var volume))
            defaultVolumeLevels[groupName] = volume;
    }

    public float GetSavedDefaultVolumeLevel(string groupName) => defaultVolumeLevels.GetValueOrDefault(groupName, MUTED_VOLUME);

    /// <summary>Whether the player has muted the group or one above it.</summary>
    public bool IsMuted(AudioMixerGroup? audioMixerGroup)
    {
        if (audioMixerGroup is null || mutedGroups.Count == 0)
            return false;

        for (var node = masterNode?.GetNode(audioMixerGroup); node is not null; node = node.Parent)
        {
            if (mutedGroups.Contains(node.Data))
                return true;
        }

        return false;
    }

    public void ToggleMuteGroup(string groupName, bool shouldMute)
    {
        if (masterNode?.FindNode(group => group.AssetName == groupName) is { } node)
            ToggleMuteGroup(node.Data, shouldMute);
    }

    public void ToggleMuteGroup(AudioMixerGroup audioMixerGroup, bool shouldMute)
    {
        var name = audioMixerGroup.AssetName;
        if (!shouldMute)
        {
            SetAudioGroupVolume(name, GetSavedDefaultVolumeLevel(name));
            mutedGroups.Remove(audioMixerGroup);
            return;
        }

        SaveDefaultVolumeLevel(name);
        SetAudioGroupVolume(name, MUTED_VOLUME);
        mutedGroups.Add(audioMixerGroup);
        foreach (var source in activeAudioSources)
        {
            if (IsMuted(source.Group))
                source.Stop();
        }
    }

    /// <summary>
    /// Mutes all groups until <see cref="UnmuteTemporaryMutedAudio"/>, except those that the player has muted already.
    /// </summary>
    public void TemporaryMuteAudio() => masterNode?.ForEach(TemporaryMuteAudioGroup);

    public void TemporaryMuteAudioGroup(AudioMixerGroup audioMixerGroup, int depth)
    {
        // Muting a group twice would save silence as its level.
        if (IsMuted(audioMixerGroup) || !tempMutedGroups.Add(audioMixerGroup))
            return;

        SaveDefaultVolumeLevel(audioMixerGroup.AssetName);
        SetAudioGroupVolume(audioMixerGroup.AssetName, MUTED_VOLUME);
    }

    public void UnmuteTemporaryMutedAudio()
    {
        foreach (var group in tempMutedGroups)
            SetAudioGroupVolume(group.AssetName, GetSavedDefaultVolumeLevel(group.AssetName));

        tempMutedGroups.Clear();
    }

    private void BuildGroups(AudioMixer from)
    {
        mixer = from;
        foreach (var group in mixer.Groups)
        {
            if (masterNode is null)
                masterNode = new(group, null);
            else
                FindParent(masterNode, group.AssetName).Add(group);

            audioGroupNames.Add(group.AssetName);
            SaveDefaultVolumeLevel(group.AssetName);
        }
    }

    /// <summary>
    /// "Fx-Steps" belongs to "Fx". A group whose parent doesn't exist belongs to its nearest ancestor that does.
    /// </summary>
    private static TreeNode<AudioMixerGroup> FindParent(TreeNode<AudioMixerGroup> root, string name)
    {
        var node = root;
        var path = "";
        foreach (var part in name.Split('-')[..^1])
        {
            path += part.Trim();
            node = node.FindNode(group => group.AssetName == path, depth: 1) ?? node;
        }

        return node;
    }
}
