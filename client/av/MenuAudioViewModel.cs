namespace Borvane.Client.Av;

/// <summary>The two sliders of the settings, in percent: music, and all other sounds.</summary>
public sealed class MenuAudioViewModel
{
    /// <summary>The decibels at 0%. 100% is 0 decibels.</summary>
    private const float Lowest = -40;

    private readonly IAudioOptions audioOptions;
    private readonly ReactiveProperty<float> musicVolume;
    private readonly ReactiveProperty<float> fxVolume;

    public MenuAudioViewModel(
        string musicAudioGroupName,
        string fxAudioGroupName,
        string uiAudioGroupName,
        IAudioOptions audioOptions,
        CompositeDisposable disposables)
    {
        this.audioOptions = audioOptions;
        musicVolume = new(ReadPercentage(musicAudioGroupName));
        fxVolume = new(ReadPercentage(fxAudioGroupName));
        ChangeMusicVolume.Subscribe(percentage => Change(musicVolume, percentage, musicAudioGroupName)).AddTo(disposables);
        ChangeFxVolume.Subscribe(percentage => Change(fxVolume, percentage, fxAudioGroupName, uiAudioGroupName)).AddTo(disposables);
    }

    public IReadOnlyReactiveProperty<float> MusicVolume => musicVolume;

    public IReadOnlyReactiveProperty<float> FxVolume => fxVolume;

    public ReactiveCommand<float> ChangeMusicVolume { get; } = new();

    public ReactiveCommand<float> ChangeFxVolume { get; } = new();

    public static int VolumeToPercentage(float volume) => (int)((volume - Lowest) * 100 / -Lowest);

    public static int PercentageToVolume(float percentage) => (int)(percentage * -Lowest / 100 + Lowest);

    /// <summary>A stored volume may be below the slider's range, because earlier versions stored a mute as a volume.</summary>
    private float ReadPercentage(string group) => Math.Clamp(VolumeToPercentage(audioOptions.GetGroupVolume(group)), 0, 100);

    private void Change(ReactiveProperty<float> shown, float percentage, params ReadOnlySpan<string> groups)
    {
        foreach (var group in groups)
        {
            if (percentage > 0)
            {
                audioOptions.UnMuteGroup(group);
                audioOptions.SetGroupVolume(group, PercentageToVolume(percentage));
            }
            else
            {
                audioOptions.MuteGroup(group);
            }
        }

        shown.Value = percentage;
    }
}
