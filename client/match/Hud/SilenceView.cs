namespace Borvane.Client.Match.Hud;

/// <summary>Tells the player when nothing comes from the match server, as the picture stands still then.</summary>
public sealed class SilenceView : Component
{
    private const float SecondsToWait = 1;

    public required SceneObject Shown { get; init; }

    protected override void Update() => Shown.IsActive = NetworkManager.Instance is { IsClient: true, Time.Silence: > SecondsToWait };
}
