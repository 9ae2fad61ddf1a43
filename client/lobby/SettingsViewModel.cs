using Borvane.Client.Flow;
using Borvane.Client.Flow.Matchmaking;
using Borvane.Client.Services;
using Borvane.Client.Ui;

namespace Borvane.Client.Lobby;

/// <summary>What the player can change about the game, and the ways out of it. Its commands are new each time it is shown.</summary>
public sealed class SettingsViewModel : PanelViewModel
{
    private readonly AccessTokenModel accessTokenModel = ServiceLocator.Resolve<AccessTokenModel>();

    public SettingsViewModel(Navigator navigator)
        : base(navigator) => this.WhenActivated((CompositeDisposable group) =>
    {
        var quality = QualitySettingsService.Instance;
        CurrentQuality = quality.CurrentQualityLevel;
        LogoutCommand = new AsyncReactiveCommand().AddTo(group);
        LogoutCommand.Subscribe(LogOut).AddTo(group);
        QuitGameCommand = new ReactiveCommand().AddTo(group);
        QuitGameCommand.Listen(this, group, static _ => World.Current.Quit());
        ChangeRegionCommand = new ReactiveCommand<string>().AddTo(group);
        ChangeRegionCommand.Listen(this, group, GameLiftPinger.SetRegion);
        ChangeQualityCommand = new ReactiveCommand<int>().AddTo(group);
        ChangeQualityCommand.Listen(this, group, level => quality.SetQualityLevel((QualityLevel)level));
    });

    public ReactiveCommand QuitGameCommand { get; private set; } = null!;

    public AsyncReactiveCommand LogoutCommand { get; private set; } = null!;

    /// <summary>Takes the name of a region.</summary>
    public ReactiveCommand<string> ChangeRegionCommand { get; private set; } = null!;

    /// <summary>Takes a <see cref="QualityLevel"/> as its number.</summary>
    public ReactiveCommand<int> ChangeQualityCommand { get; private set; } = null!;

    public IReadOnlyReactiveProperty<QualityLevel> CurrentQuality { get; private set; } = null!;

    /// <summary>The game begins anew without the player's sign-in.</summary>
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
