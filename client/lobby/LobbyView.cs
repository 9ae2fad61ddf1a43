using Borvane.Client.Heroes;
using Borvane.Client.Season;
using Borvane.Client.Services;
using Borvane.Client.Ui;

namespace Borvane.Client.Lobby;

/// <summary>Shows the lobby.</summary>
public sealed class LobbyView : SelectableView<LobbyViewModel, LobbyViewModelProvider>, ICancellable
{
    private const string LOC_PARAM_APP_VERSION = "APP_VERSION";

    public required Button PlayButton { get; init; }

    public required Button SettingsButton { get; init; }

    public required Button PrivateMatchButton { get; init; }

    public required Label DownloadStatusText { get; init; }

    public required Label Version { get; init; }

    public required MenuCharacterView MenuCharacterView { get; init; }

    /// <summary>Looks at the hero and everything around it.</summary>
    public required VirtualCamera Camera { get; init; }

    public required Signpost Signpost { get; init; }

    public required SeasonPassNextMilestoneUi SeasonPassBtn { get; init; }

    public required BenchGift Gift { get; init; }

    public required CurrencyContainerView CurrencyContainerView { get; init; }

    public required BackButtonHandler BackButtonHandler { get; init; }

    /// <summary>There is nothing to go back to, so doing it twice quits the game.</summary>
    public bool Cancel()
    {
        if (IsInteractable)
            BackButtonHandler.Press();

        return IsInteractable;
    }

    protected override void Created()
    {
        base.Created();
        WhenActivated((lobby, group) =>
        {
            lobby.JoinCommand.BindTo(PlayButton).AddTo(group);
            lobby.OpenSettingsCommand.BindTo(SettingsButton).AddTo(group);
            lobby.OpenPrivateMatchCommand.BindTo(PrivateMatchButton).AddTo(group);
            lobby.HasMapLoaded.CombineLatest(lobby.HasPlayerData, static (hasMap, hasData) => (hasMap, hasData)).Listen(this, group, latest =>
                DownloadStatusText.Term = !latest.hasMap ? ScriptTerms.ui_lobby_download_in_progress
                    : latest.hasData ? ScriptTerms.ui_lobby_download_complete
                    : ScriptTerms.ui_lobby_data_in_progress);
            Version.Set(LOC_PARAM_APP_VERSION, World.Options.AppVersion);
            CurrencyContainerView.Initialize(ServiceLocator.Resolve<IInventoryRepository>().Inventory, group);
            MenuCharacterView.ViewModel = lobby.MenuCharacterViewModel;
            MenuCharacterView.ActivateView();
            ServiceLocator.Resolve<MenuCameraModel>().TurnTo(Camera);
            Signpost.Bind(lobby, group);
            SeasonPassBtn.Setup(lobby.SeasonPassXpLevelViewModel, group);
            Gift.Bind(lobby, group);
        });
    }
}
