using Borvane.Client.Lobby;

namespace Borvane.Client.Flow;

/// <summary>Lets whoever measures the start know when a player could press Play, and ends the game there.</summary>
public static class FirstPicture
{
    public const string Option = "--one-picture";
    public const string Sign = "The lobby is ready.";

    /// <summary>Call it with each picture.</summary>
    public static void Report(World world)
    {
        if (world.IsQuitting || world.Scenes.FindComponent<LobbyView>() is not { IsInteractable: true, ViewModel.JoinCommand.CanExecute.Value: true })
            return;

        Console.WriteLine(Sign);
        world.Quit();
    }
}
