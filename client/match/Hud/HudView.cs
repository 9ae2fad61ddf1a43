using Borvane.Client.Flow.State;

namespace Borvane.Client.Match.Hud;

/// <summary>Shows the HUD when the match begins, and fades it out when the player's match is over.</summary>
public sealed class HudView : Component
{
    public required Director Director { get; init; }

    /// <summary>The animation that fades the HUD out.</summary>
    public required Timeline BuildOut { get; init; }

    /// <summary>Everything that is only shown while the player plays or spectates.</summary>
    public required SceneObject Root { get; init; }

    /// <summary>In the middle while the player plays, in the corner while spectating.</summary>
    public required Row Abilities { get; init; }

    public required Widget Perks { get; init; }

    protected override void Created() => Root.IsActive = false;

    protected override void Started()
    {
        var state = ServiceLocator.Resolve<IClientStateMachine>().State;
        state.Where(present => present.IsMatchActive()).Take(1).Listen(this, _ => Root.IsActive = true);
        state.Where(present => present == ClientState.PostMatch).Listen(this, _ => Director.Play(BuildOut));

        // Only during a match: while the HUD fades out its parts stay in place.
        state.Where(present => present.IsMatchActive()).Select(present => present.IsSpectating()).DistinctUntilChanged().Listen(this, Arrange);
    }

    protected override void Update() => Abilities.Gap = MatchHud.IsNarrow(World) ? 10 : 18;

    private void Arrange(bool isWatching)
    {
        var keys = new List<ControlView>();
        Abilities.Object.CollectInChildren(keys);
        foreach (var key in keys)
            key.Object.IsActive = !isWatching;

        Abilities.Anchor = isWatching ? At.BottomLeft : At.Bottom;
        Abilities.Offset = new(isWatching ? MatchHud.Margin : 0, 36);
        Perks.Offset = new(MatchHud.Margin, isWatching ? 132 : MatchHud.Low);
    }
}
