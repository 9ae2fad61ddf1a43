namespace Borvane.Client.Flow;

/// <summary>The game's name, from the first picture on until somebody plays.</summary>
public sealed class TitleCard : Component
{
    public static void Show(ScreenText screen) =>
        screen.Write("BORVANE", new(screen.Size.X / 2, screen.Size.Y - 98), 56, align: TextAlign.Center);

    protected override void Update()
    {
        if (World.View.MainCamera is null)
            Show(World.View.Screen);
    }
}
