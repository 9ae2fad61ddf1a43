using Borvane.Client.Match;
using Borvane.Game.Match;

namespace Borvane.Client.Flow;

/// <summary>The scenes that a client goes through.</summary>
public static class ClientScenes
{
    public const string MatchMaking = "MatchMaking";

    public static IReadOnlyList<SceneTemplate> All { get; } =
        [new(MatchScenes.First, BuildFirst), new(MatchMaking, BuildMatchMaking), new(MatchScenes.Map, MatchScenes.BuildMap)];

    private static void BuildFirst(Scene scene)
    {
        var loader = MatchScenes.AddStart(scene, MatchMaking);
        loader.ClientSplashScreenCompleted.Value = true;
        var notice = scene.Place("notice").Add(new RetryNotice());
        notice.Retried += loader.Retry;
        loader.Failure.Listen(notice, failure => notice.Text = failure);
    }

    private static void BuildMatchMaking(Scene scene)
    {
        var entrance = scene.Place("entrance");
        entrance.Add(new RetryNotice());
        entrance.Add(new MatchEntrance());
    }
}
