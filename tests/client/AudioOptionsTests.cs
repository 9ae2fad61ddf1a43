using Borvane.Client.Av;
using Borvane.Engine;
using WQZ.Audio;

namespace Borvane.Tests.Client;

public sealed class AudioOptionsTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Volume_sliders_are_saved_and_change_the_volume()
    {
        Start((options, manager) =>
        {
            options.ChangeMusicVolume.Execute(75);
            options.ChangeFxVolume.Execute(50);
            Assert.Equal([0, -10, -20, -20], manager.AudioGroupNames.Select(manager.GetAudioGroupVolume));

            options.ChangeMusicVolume.Execute(0);
            options.ChangeMusicVolume.Execute(0);
            Assert.Equal(-80, manager.GetAudioGroupVolume("Music"));
        });
        Start((options, manager) =>
        {
            Assert.Equal(0, options.MusicVolume.Value);
            Assert.Equal(50, options.FxVolume.Value);
            Assert.Equal(-80, manager.GetAudioGroupVolume("Music"));

            options.ChangeMusicVolume.Execute(50);
            Assert.Equal(-20, manager.GetAudioGroupVolume("Music"));
        });
    }

    [Fact]
    public void The_master_volume_is_never_muted_at_the_start_and_low_volumes_are_clamped()
    {
        Start((_, _) =>
        {
            AudioOptionsManager.Instance.MuteGroup("Master");
            AudioOptionsManager.SaveVolume("Fx", -80);
        });
        Start((options, manager) =>
        {
            Assert.Equal(0, manager.GetAudioGroupVolume("Master"));
            Assert.Equal(0, options.FxVolume.Value);
        });
    }

    /// <summary>Runs the game once, with its settings open.</summary>
    private void Start(Action<MenuAudioViewModel, AudioManager> use)
    {
        using var world = new World(new WorldOptions { Content = GameContent.All, DataFolder = folder });
        world.Run(() =>
        {
            world.Place(new SceneObject("sounds")).Add(new AudioManager());
            world.Place(new SceneObject("options")).Add(new AudioOptionsManager());
        });
        world.Step(0.1);
        world.Run(() => use(world.Place(new SceneObject("settings")).Add(new MenuAudioViewModelProvider()).ViewModel, AudioManager.Instance));
    }
}
