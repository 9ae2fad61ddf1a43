using Borvane.Game.Core;

namespace Borvane.Client.Match.Hud;

/// <summary>Shows the id of the match, so that players can name it when they report a problem.</summary>
public sealed class MatchInfoUi : Component
{
    public required Label MatchId { get; init; }

    protected override void Started() =>
        ServiceLocator.Resolve<MatchSessionModel>().MatchGuid.WhereNotNull().Listen(this, id => MatchId.Text = id);
}
