using Borvane.Client.Av;
using Borvane.Engine;
using WQZ.Audio;

namespace Borvane.Tests.Client;

public sealed class InterfaceSoundTests
{
    [Fact]
    public void Only_enabled_buttons_make_a_click_sound()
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

    /// <summary>These sounds have no position, so they are heard everywhere on the map, unlike footsteps.</summary>
    [Theory]
    [InlineData("ready")]
    [InlineData("swap")]
    [InlineData("kill")]
    public void Sounds_about_the_player_s_own_character_are_heard_everywhere(string sound)
    {
        using var world = new World(new WorldOptions { Content = GameContent.All, Sounds = SoundRecorder.Sounds });
        var recorder = new SoundRecorder(world);
        world.Run(() =>
        {
            world.Place(new SceneObject("sounds")).Add(new AudioManager());
            world.Place(new SceneObject("ear") { LocalPosition = new(60, 0, 40) }).Add(new AudioListener());
            world.Assets.Get<AudioPlayerScriptableObject>(sound).Play();
        });
        for (var frame = 0; frame < 30; frame++)
            world.Step(1 / 60.0);

        Assert.True(recorder.Peak > 0.05f, $"{recorder.Peak}");
    }
}
