using Borvane.Client.Ui;

namespace Borvane.Client.Av;

/// <summary>Gives the settings below it the volumes of the game.</summary>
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

    public float GetGroupVolume(string groupName) => AudioOptionsManager.Instance.GetSavedAudioGroupVolume(groupName);

    public void SetGroupVolume(string groupName, float volume) => AudioOptionsManager.Instance.SetAudioGroupVolume(groupName, volume);

    protected override void Created() => menuAudioViewModel = new(MusicAudioGroupName, FxAudioGroupName, UiAudioGroupName, this, disposables);

    protected override void Destroyed() => disposables.Dispose();
}
