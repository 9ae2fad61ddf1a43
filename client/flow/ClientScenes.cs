using Borvane.Client.Av;
using Borvane.Client.Flow.Matchmaking;
using Borvane.Client.Lobby;
using Borvane.Client.Match;
using Borvane.Client.Match.Characters;
using Borvane.Client.Match.Entrance;
using Borvane.Client.Match.Phases;
using Borvane.Client.Match.Village;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Match;

namespace Borvane.Client.Flow;

/// <summary>The scenes that a client goes through.</summary>
public static class ClientScenes
{
    /// <summary>Opens one scene by itself, for development.</summary>
    public const string Option = "--scene NAME";

    public static IReadOnlyList<SceneTemplate> All { get; } =
    [
        new(MatchScenes.First, BuildFirst),
        LobbyScene.Scene,
        LoadingScreen.Scene,
        MatchMakingScene.Scene,
        VillageFromAbove.Village,
        new(MatchScenes.Map, BuildMap),
        new("Training", scene => scene.Place("entrance").Add(new TrainingEntrance())),
        new(MatchScenes.Gym, BuildGym),
        Stroll.Scene,
    ];

    /// <summary>These scenes can't be opened by name: on their own they show nothing, or nothing happens there.</summary>
    private static IEnumerable<string> Parts => [MatchScenes.First, LoadingScreen.Scene.Name, VillageFromAbove.Village.Name, MatchScenes.Gym];

    /// <summary>The templates of a match, and those that only a client needs to show it.</summary>
    public static IReadOnlyList<Template> Templates { get; } = [.. MatchNetwork.Templates, .. FigureTemplates.All];

    /// <summary>
    /// Returns the scene that follows the start: the one that the command line names, or the lobby if it names none. Throws an
    /// <see cref="ArgumentException"/> for an unknown name.
    /// </summary>
    public static string ReadOpened()
    {
        if (!CommandLineHelper.TryCommandLineArg("--scene", out var name))
            return LobbyScene.Name;

        var names = All.Select(scene => scene.Name).Except(Parts).ToArray();
        return names.Contains(name) ? name! : throw new ArgumentException($"--scene takes one of {string.Join(", ", names)}");
    }

    /// <summary>Builds the map with everything that shows a fight there, but without the screens of a match.</summary>
    public static void BuildFight(Scene scene)
    {
        MatchScenes.BuildMap(scene);
        scene.Place("wardrobe").Add(new Wardrobe());
        MatchPicture.AddTo(scene);
        MatchPicture.AddRing(scene);
    }

    private static void BuildFirst(Scene scene)
    {
        var loader = MatchScenes.AddStart(scene, ReadOpened(), new(FigureTemplates.Pools.Name));
        AddGame(scene);
        ClientAudio.AddTo(scene);
        PopupLayer.AddTo(scene);
        var isLookedAtAlone = CommandLineHelper.TryCommandLineArg("--scene", out _) || CommandLineHelper.TryCommandLineArg(FirstPicture.Option, out _);
        StartScreen.AddTo(scene, loader, hasSplash: !isLookedAtAlone);
    }

    /// <summary>Adds the services that run in every scene until the program ends.</summary>
    private static void AddGame(Scene scene)
    {
        var game = scene.Place("game");
        game.Add(new Game());
        game.Add(new ClientDataManager());
        game.Add(new ClientAnalyticsService());
        game.Add(new SelectionService());
        game.Add(new QualitySettingsService());
        game.Add(new PictureQuality());
    }

    private static void BuildMap(Scene scene)
    {
        BuildFight(scene);
        MatchScreens.AddTo(scene);
    }

    private static void BuildGym(Scene scene)
    {
        MatchScenes.BuildGym(scene);
        scene.Place("wardrobe").Add(new Wardrobe());
        MatchPicture.AddTo(scene);
    }
}
