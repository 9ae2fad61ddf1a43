using Borvane.Client.Flow;
using Borvane.Client.Flow.Matchmaking;
using Borvane.Client.Services;
using Borvane.Client.Ui;

namespace Borvane.Client.Lobby;

/// <summary>The settings that the player can change, and the commands to log out and to quit.</summary>
public sealed class SettingsViewModel : PanelViewModel
{
    private readonly AccessTokenModel accessTokenModel = ServiceLocator.Resolve<AccessTokenModel>();

    public SettingsViewModel(Navigator navigator)
        : base(navigator)
    {
        LogoutCommand.Subscribe(LogOut);
        QuitGameCommand.Subscribe(static _ => World.Current.Quit());
        ChangeRegionCommand.Subscribe(GameLiftPinger.SetRegion);
        ChangeQualityCommand.Subscribe(static level => QualitySettingsService.Instance.SetQualityLevel((QualityLevel)level));
    }

    public ReactiveCommand QuitGameCommand { get; } = new();

    public AsyncReactiveCommand LogoutCommand { get; } = new();

    /// <summary>Takes the name of a region.</summary>
    public ReactiveCommand<string> ChangeRegionCommand { get; } = new();

    /// <summary>Takes a <see cref="QualityLevel"/> as its number.</summary>
    public ReactiveCommand<int> ChangeQualityCommand { get; } = new();

    public IReadOnlyReactiveProperty<QualityLevel> CurrentQuality { get; } = QualitySettingsService.Instance.CurrentQualityLevel;

    /// <summary>Restarts the game without the player's sign-in.</summary>
    private IObservable<Unit> LogOut()
    {
        accessTokenModel.ClearAccessToken();
        return ServiceLocator.Resolve<ErrorPopupManager>().EnqueueError(new()
        {
            Header = ScriptTerms.title_information,
            Desc = ScriptTerms.ui_settings_logout_information,
            OkButtonText = ScriptTerms.btn_ok,
            PopupActions = GenericPopupActions.Ok,
            IsLocalized = true,
        }).Do(_ => Relaunch.Ask(World.Current)).AsUnit();
    }
}

/// <summary>Makes the settings' view model.</summary>
public sealed class SettingsViewModelProvider : ReactiveViewModelProvider<SettingsViewModel>
{
    public override SettingsViewModel ViewModel => field ??= new(Navigator.Of(Object));
}
