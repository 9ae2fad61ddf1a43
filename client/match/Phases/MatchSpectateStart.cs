using Borvane.Client.Flow.State;
using Borvane.Client.Heroes;
using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Phases;

/// <summary>Shows for some seconds who has killed the player.</summary>
public sealed class MatchSpectateStartViewModel : PanelViewModel
{
    private const int COUNT_DOWN_DURATION = 3;

    public MatchSpectateStartViewModel(Navigator navigator)
        : base(navigator) => this.WhenActivated((CompositeDisposable group) =>
    {
        MatchSpectateStartCountdown.Value = COUNT_DOWN_DURATION;
        ServiceLocator.Resolve<IClientStateMachine>().State
            .FirstAsync(state => state == ClientState.WaitingToSpectate)
            .SelectMany(_ => World.Current.Every(1).Take(COUNT_DOWN_DURATION))
            .Listen(this, group, _ =>
            {
                if (--MatchSpectateStartCountdown.Value == 0)
                    ServiceLocator.Resolve<IStateEvents>().CompleteSpectatingIntro();
            });
        if (ServiceLocator.TryResolve<PlayerManager>(out var players))
            players.KillerData.Listen(this, group, killer => KillerData.Value = killer);
    });

    public ReactiveProperty<int> MatchSpectateStartCountdown { get; } = new(0);

    public ReactiveProperty<KillerEntityData?> KillerData { get; } = new();
}

/// <summary>Makes the view model of the defeat panel.</summary>
public sealed class MatchSpectateStartViewModelProvider : ReactiveViewModelProvider<MatchSpectateStartViewModel>
{
    public override MatchSpectateStartViewModel ViewModel => field ??= new(Navigator.Of(Object));
}

/// <summary>Shows the killer on a poster, and the seconds until spectating starts.</summary>
public sealed class MatchSpectateStartView : ReactiveView<MatchSpectateStartViewModel>
{
    private const string TIME_REMAINING_PARAM = "TIME_REMAINING";

    public required Label CountdownText { get; init; }

    public required Label PlayerIdText { get; init; }

    /// <summary>The killer's hero, if the killer is a player.</summary>
    public required HeroRosterProfileView HeroRosterProfileView { get; init; }

    /// <summary>The player's own hero, hanging its head.</summary>
    public required Picture OwnPicture { get; init; }

    protected override void Created()
    {
        base.Created();
        WhenActivated((start, group) =>
        {
            var own = ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().SelectedHeroCharacterItemData.Value;
            OwnPicture.Shown = own is null ? null : FighterPictures.FindBeaten(own.CharacterId.Id);
            start.MatchSpectateStartCountdown.Listen(this, group, seconds => CountdownText.Set(TIME_REMAINING_PARAM, $"{Math.Max(seconds, 0)}"));
            start.KillerData.Listen(this, group, Show);
        });
    }

    private void Show(KillerEntityData? killer)
    {
        var ring = killer?.KillerType == KillerType.ShrinkingRing ? ScriptLocalization.shrinking_ring_name : "-";
        PlayerIdText.SetPlain(string.IsNullOrEmpty(killer?.PlayerName) ? ring : killer.PlayerName);
        var hero = string.IsNullOrEmpty(killer?.CharacterItemId)
            ? null
            : ServiceLocator.Resolve<IItemRepository>().GetValueOrDefault(killer.CharacterItemId) as CharacterItemData;
        HeroRosterProfileView.Object.IsActive = hero is not null;
        if (hero is null)
            return;

        var cell = new HeroRosterProfileViewModel();
        cell.SetItem(null, hero, InventoryItemViewModel.QuantityFormat.None, 1, 0, 0, ServiceLocator.Resolve<IItemRarityClientRepository>());
        HeroRosterProfileView.UpdateView(cell);
    }
}
