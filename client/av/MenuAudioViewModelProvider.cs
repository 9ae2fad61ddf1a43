using Borvane.Client.Ui;
using WQZ.Audio;

namespace Borvane.Client.Av;

/// <summary>Connects the volume sliders below it to the volumes of the game.</summary>
public sealed class MenuAudioViewModelProvider : ReactiveViewModelProvider<MenuAudioViewModel>, IAudioOptions
{
    private readonly CompositeDisposable disposables = [];
    private MenuAudioViewModel menuAudioViewModel = null!;

    public string MusicAudioGroupName { get; init; } = "Music";

    public string FxAudioGroupName { get; init; } = "Fx";

    public string UiAudioGroupName { get; init; } = "Ui";

    public override MenuAudioViewModel ViewModel => menuAudioViewModel;

    public void MuteGroup(string groupName) => AudioOptionsManager.Instance.MuteGroup(groupName);

    public void UnMuteGroup(string groupName) => AudioOptionsManager.Instance.UnmuteGroup(groupName);

    /// <summary>Returns the volume of silence for a muted group, as the stored volume is the one to go back to.</summary>
    public float GetGroupVolume(string groupName) => AudioOptionsManager.IsMuted(groupName)
        ? AudioUtilities.DEFAULT_MUTED_VOLUME
        : AudioOptionsManager.Instance.GetSavedAudioGroupVolume(groupName);

    public void SetGroupVolume(string groupName, float volume) => AudioOptionsManager.Instance.SetAudioGroupVolume(groupName, volume);

    protected override void Created() => menuAudioViewModel = new(MusicAudioGroupName, FxAudioGroupName, UiAudioGroupName, this, disposables);

    protected override void Destroyed() => disposables.Dispose();
}
