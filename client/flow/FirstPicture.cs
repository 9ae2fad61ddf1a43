using Borvane.Client.Lobby;

namespace Borvane.Client.Flow;

/// <summary>For measuring the start: writes a line as soon as a player could press Play, and ends the game.</summary>
public static class FirstPicture
{
    public const string Option = "--one-picture";
    public const string Sign = "The lobby is ready.";

    /// <summary>Has to be called in each frame.</summary>
    public static void Report(World world)
    {
        if (world.IsQuitting || world.Scenes.FindComponent<LobbyView>() is not { IsInteractable: true, ViewModel.JoinCommand.CanExecute.Value: true })
            return;

        Console.WriteLine(Sign);
        world.Quit();
    }
}
