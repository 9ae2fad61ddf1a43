namespace Borvane.Client.Services;

/// <summary>How the player got the program. One that is installed on this machine counts as a build from an app store.</summary>
public sealed class PlatformModel
{
    private readonly ReactiveProperty<Platform> selectedPlatform = new(Platform.GooglePlay);

    public enum Platform
    {
        WebGL = 0,
        AndroidApk = 1,
        GooglePlay = 2,
    }

    /// <summary>A set of platforms.</summary>
    [Flags]
    public enum PlatformFlag
    {
        WebGl = 1,
        AndroidApk = 2,
        GooglePlay = 4,
    }

    public IReadOnlyReactiveProperty<Platform> SelectedPlatform => selectedPlatform;
}

/// <summary>Shows its object on some platforms only.</summary>
public sealed class PlatformToggleableObject : Component
{
    private readonly ReactiveProperty<bool> isActive = new();

    public PlatformModel.PlatformFlag EnabledFlags { get; init; } =
        PlatformModel.PlatformFlag.WebGl | PlatformModel.PlatformFlag.AndroidApk | PlatformModel.PlatformFlag.GooglePlay;

    /// <summary>Whether to show and hide its object. If false, others only read <see cref="IsActive"/>.</summary>
    public bool ToggleSceneObjectActive { get; init; } = true;

    public IReadOnlyReactiveProperty<bool> IsActive => isActive;

    protected override void Created()
    {
        Subscriptions.Add(ServiceLocator.Resolve<PlatformModel>().SelectedPlatform
            .Subscribe(platform => isActive.Value = EnabledFlags.HasFlag((PlatformModel.PlatformFlag)(1 << (int)platform))));
        if (ToggleSceneObjectActive)
            Subscriptions.Add(isActive.Subscribe(isOn => Object.IsActive = isOn));
    }
}
