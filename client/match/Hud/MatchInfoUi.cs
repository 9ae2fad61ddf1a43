using Borvane.Game.Core;

namespace Borvane.Client.Match.Hud;

/// <summary>Names the match, for whoever reports something about it.</summary>
public sealed class MatchInfoUi : Component
{
    public required Label MatchId { get; init; }

    protected override void Started() =>
        ServiceLocator.Resolve<MatchSessionModel>().MatchGuid.WhereNotNull().Listen(this, id => MatchId.Text = id);
}
