namespace Borvane.Client.Flow;

/// <summary>Says what is coming while there is nothing else to see.</summary>
public sealed class TitleCard : Component
{
    protected override void Update()
    {
        var screen = World.View.Screen;
        if (World.View.MainCamera is null)
            screen.Write("BORVANE", screen.Size / 2, 72, align: TextAlign.Center);
    }
}
