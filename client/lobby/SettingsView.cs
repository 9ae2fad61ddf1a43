using System.Globalization;
using Borvane.Client.Av;
using Borvane.Client.Flow.Matchmaking;
using Borvane.Client.Services;
using Borvane.Client.Ui;

namespace Borvane.Client.Lobby;

/// <summary>Shows the settings.</summary>
public sealed class SettingsView : PanelView<SettingsViewModel>
{
    private const string RegionTerm = "server_";
    private const string PlayerIdParam = "PLAYER_ID";

    public required Label MusicVolumeText { get; init; }

    public required Slider MusicVolumeSlider { get; init; }

    public required Label FxVolumeText { get; init; }

    public required Slider FxVolumeSlider { get; init; }

    public required Button QuitGameButton { get; init; }

    public required Button LogoutButton { get; init; }

    public required Dropdown ServerDropdown { get; init; }

    public required Label PlayerId { get; init; }

    public required CopyTextUi CopyPlayerId { get; init; }

    public static void ChangeVolumeUI(Label text, Slider slider, float percentage)
    {
        text.Text = percentage.ToString("0", CultureInfo.InvariantCulture);
        slider.Value = percentage;
    }

    protected override void Created()
    {
        base.Created();
        CopyPlayerId.OnClickCallback += () => World.Clipboard.Text = ServiceLocator.Resolve<SessionModel>().SaveGameId.Value;
        WhenActivated((settings, group) =>
        {
            var sounds = Object.GetInParents<MenuAudioViewModelProvider>()!.ViewModel;
            Bind(MusicVolumeText, MusicVolumeSlider, sounds.MusicVolume, sounds.ChangeMusicVolume, group);
            Bind(FxVolumeText, FxVolumeSlider, sounds.FxVolume, sounds.ChangeFxVolume, group);

            // Plays a sound at the new volume once the slider has stopped.
            FxVolumeSlider.Values.Skip(1).Throttle(TimeSpan.FromSeconds(0.25), World.Scheduler).Listen(this, group, _ => Cue.Click.Play());

            settings.LogoutCommand.BindTo(LogoutButton).AddTo(group);
            settings.QuitGameCommand.BindTo(QuitGameButton).AddTo(group);
            ServiceLocator.Resolve<SessionModel>().SaveGameId.Listen(this, group, id => PlayerId.Set(PlayerIdParam, id));
            BindRegions(settings, group);
        });
    }

    private void Bind(Label text, Slider slider, IReadOnlyReactiveProperty<float> volume, ReactiveCommand<float> change, CompositeDisposable group)
    {
        volume.Listen(this, group, percentage => ChangeVolumeUI(text, slider, percentage));
        slider.Values.Skip(1).Listen(this, group, percentage => change.Execute(percentage));
    }

    private void BindRegions(SettingsViewModel settings, CompositeDisposable group)
    {
        ServerDropdown.Options = [];
        ServiceLocator.Resolve<IMatchmakingApi>().GetRegions()
            .Catch((Exception _) => Observable.Empty<IReadOnlySet<string>>())
            .Listen(this, group, regions =>
            {
                ServerDropdown.Options = [.. regions.Select(region => RegionTerm + region)];
                ServerDropdown.Chosen = regions.ToList().IndexOf(GameLiftPinger.GetRegion());
                ServerDropdown.Values.Skip(1).Where(chosen => chosen >= 0)
                    .Listen(this, group, chosen => settings.ChangeRegionCommand.Execute(ServerDropdown.Options[chosen][RegionTerm.Length..]));
            });
    }
}
