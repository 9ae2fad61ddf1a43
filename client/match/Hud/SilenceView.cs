namespace Borvane.Client.Match.Hud;

/// <summary>Says why the picture stands still when nothing comes from the match server.</summary>
public sealed class SilenceView : Component
{
    private const float SecondsToWait = 1;

    public required SceneObject Shown { get; init; }

    protected override void Update() => Shown.IsActive = NetworkManager.Instance is { IsClient: true, Time.Silence: > SecondsToWait };
}
