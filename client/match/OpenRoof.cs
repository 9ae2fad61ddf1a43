using Borvane.Game.Match.Maps;

namespace Borvane.Client.Match;

/// <summary>Lets the player look into the house in which he is whom the view follows.</summary>
public sealed class OpenRoof : Component
{
    private Roof? open;

    public required Func<SceneObject?> Followed { get; init; }

    protected override void LateUpdate()
    {
        var roof = Followed()?.Get<UnderRoof>()?.Roof;
        if (roof == open)
            return;

        open?.IsOpen = false;
        roof?.IsOpen = true;
        open = roof;
    }
}
