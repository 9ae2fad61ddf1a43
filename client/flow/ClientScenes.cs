using Borvane.Client.Av;
using Borvane.Client.Match;
using Borvane.Client.Match.Characters;
using Borvane.Client.Match.Choice;
using Borvane.Client.Match.Entrance;
using Borvane.Client.Match.Readouts;
using Borvane.Client.Match.Village;
using Borvane.Client.Ui;
using Borvane.Game.Match;

namespace Borvane.Client.Flow;

/// <summary>The scenes that a client goes through.</summary>
public static class ClientScenes
{
    /// <summary>Opens one scene by itself, for whoever works on it.</summary>
    public const string Option = "--scene NAME";

    public static IReadOnlyList<SceneTemplate> All { get; } =
        [new(MatchScenes.First, BuildFirst), new(MatchScenes.MatchMaking, BuildMatchMaking), new(MatchScenes.Map, BuildMap), new("Training", BuildTraining), new(MatchScenes.Gym, BuildGym), Stroll.Scene, LoadingScreen.Scene];

    /// <summary>What a match builds for everybody, and what only a player sees.</summary>
    public static IReadOnlyList<Template> Templates { get; } = [.. MatchNetwork.Templates, .. FigureTemplates.All];

    /// <summary>
    /// What the start leads to: the scene that the command line names, else the way into a match. Throws an argument exception
    /// for a name that isn't there.
    /// </summary>
    public static string ReadOpened()
    {
        if (!CommandLineHelper.TryCommandLineArg("--scene", out var name))
            return MatchScenes.MatchMaking;

        var names = All.Select(scene => scene.Name).Where(scene => scene != MatchScenes.First).ToArray();
        return names.Contains(name) ? name! : throw new ArgumentException($"--scene takes one of {string.Join(", ", names)}");
    }

    private static void BuildFirst(Scene scene)
    {
        var loader = MatchScenes.AddStart(scene, ReadOpened(), new(FigureTemplates.Pools.Name));
        var isToPlay = ReadOpened() == MatchScenes.MatchMaking && !CommandLineHelper.TryCommandLineArg(FirstPicture.Option, out _);
        ClientAudio.AddTo(scene);
        PopupLayer.AddTo(scene);
        StartScreen.AddTo(scene, loader, hasSplash: isToPlay);
    }

    private static void BuildMap(Scene scene)
    {
        MatchScenes.BuildMap(scene);
        scene.Place("wardrobe").Add(new Wardrobe());
        MatchPicture.AddTo(scene);
        MatchPicture.AddRing(scene);
    }

    private static void BuildTraining(Scene scene)
    {
        var entrance = scene.Place("entrance");
        entrance.Add(new TrainingEntrance());
        entrance.Add(new PictureQuality());
    }

    private static void BuildGym(Scene scene)
    {
        MatchScenes.BuildGym(scene);
        scene.Place("wardrobe").Add(new Wardrobe());
        MatchPicture.AddTo(scene);
    }

    private static void BuildMatchMaking(Scene scene)
    {
        var entrance = scene.Place("entrance");
        entrance.Add(new RetryNotice());
        entrance.Add(new MatchEntrance());
        entrance.Add(new Backdrop());
        entrance.Add(new PictureQuality());
        entrance.Add(new MatchNews());

        // On the far bank, with the village behind, where nobody gets in the way.
        var choice = scene.Place("heroes");
        choice.LocalPosition = new(-9, 0, -72);
        choice.Add(new HeroChoice { Entrance = entrance.Get<MatchEntrance>()! });
    }
}
