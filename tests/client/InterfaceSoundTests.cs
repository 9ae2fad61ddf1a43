using Borvane.Client.Av;
using Borvane.Engine;
using WQZ.Audio;

namespace Borvane.Tests.Client;

public sealed class InterfaceSoundTests
{
    [Fact]
    public void Every_button_clicks_unless_it_is_off()
    {
        using var world = new World(new WorldOptions { Content = GameContent.All });
        var (sounds, button) = world.Run(() =>
        {
            world.Place(new SceneObject("sounds")).Add(new AudioManager());
            world.Place(new SceneObject("interface")).Add(new InterfaceSounds());
            return (new HeardSounds(world), world.Place(new SceneObject("play")).Add(new Button()));
        });
        world.Run(button.Use);
        button.IsInteractable = false;
        world.Run(button.Use);
        world.Step(0.1);

        Assert.Equal(["click"], sounds.Names);
    }
}
