namespace Borvane.Client.Lobby;

/// <summary>A page that a screen leads to.</summary>
public sealed class OpenUrl : Component
{
    public required string Url { get; init; }

    public void Open() => World.OpenPage(Url);
}
