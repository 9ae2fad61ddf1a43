namespace Borvane.Client.Match.Readouts;

/// <summary>Says why the picture stands still when nothing comes from the match server.</summary>
public sealed class SilenceReadout : Component
{
    private const float SecondsToWait = 1;

    protected override void Update()
    {
        if (NetworkManager.Instance is not { IsClient: true, Time.Silence: > SecondsToWait })
            return;

        var screen = World.View.Screen;
        Banner.Show(screen, screen.Size.Y - 90, (World.Translations["ui_match_server_silent"], 24, Color.White));
    }
}
