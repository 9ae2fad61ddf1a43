namespace Borvane.Client.Flow;

/// <summary>Lets whoever measures the start know when a player would see something, and ends the game there.</summary>
public static class FirstPicture
{
    public const string Option = "--one-picture";
    public const string Sign = "The first picture is there.";

    /// <summary>Call it with each picture.</summary>
    public static void Report(World world)
    {
        if (world.IsQuitting || world.View.MainCamera is null)
            return;

        Console.WriteLine(Sign);
        world.Quit();
    }
}
