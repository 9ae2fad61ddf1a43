using Borvane.Client.Ui;
using Borvane.Game.Character;

namespace Borvane.Client.Match.Phases;

/// <summary>Switches between the players who are left.</summary>
public sealed class MatchSpectatingViewModel : PanelViewModel
{
    private readonly SerialDisposable commands = new();

    public MatchSpectatingViewModel(Navigator navigator)
        : base(navigator) => this.WhenActivated((CompositeDisposable group) =>
    {
        group.Add(Disposable.Create(() => commands.Disposable = null));
        if (ServiceLocator.TryResolve<PlayerManager>(out var players))
            players.SpectatorEntity.WhereNotNull().Listen(this, group, Follow);
    });

    public AsyncReactiveCommand NextCommand { get; private set; } = new(Observable.Return(false));

    public AsyncReactiveCommand PreviousCommand { get; private set; } = new(Observable.Return(false));

    private void Follow(SpectatorEntity spectator)
    {
        var group = new CompositeDisposable();
        commands.Disposable = group;
        NextCommand = Make(spectator, 1, group);
        PreviousCommand = Make(spectator, -1, group);
    }

    private static AsyncReactiveCommand Make(SpectatorEntity spectator, int offset, CompositeDisposable group)
    {
        var command = new AsyncReactiveCommand(spectator.TrackedPlayerEntity.Select(tracked => tracked is not null)).AddTo(group);
        command.Subscribe(() => ObservableUtility.FromAction(() => spectator.CmdGetNextAvailableTarget(offset))).AddTo(group);
        return command;
    }
}

/// <summary>Makes the view model for spectating.</summary>
public sealed class MatchSpectatingViewModelProvider : ReactiveViewModelProvider<MatchSpectatingViewModel>
{
    public override MatchSpectatingViewModel ViewModel => field ??= new(Navigator.Of(Object));
}

/// <summary>Shows the name of the spectated player, between the buttons for the previous and the next one.</summary>
public sealed class MatchSpectatingView : SelectableView<MatchSpectatingViewModel, MatchSpectatingViewModelProvider>
{
    public required Button NextButton { get; init; }

    public required Button PreviousButton { get; init; }

    public required Label TargetNameText { get; init; }

    protected override void Created()
    {
        base.Created();
        WhenActivated((spectating, group) =>
        {
            spectating.NextCommand.BindTo(NextButton).AddTo(group);
            spectating.PreviousCommand.BindTo(PreviousButton).AddTo(group);
            TargetNameText.Text = "-";
            if (ServiceLocator.TryResolve<PlayerManager>(out var players))
                players.SpectatorEntity.WhereNotNull()
                    .Select(spectator => spectator.TrackedPlayerEntity)
                    .Switch()
                    .WhereNotNull()
                    .Listen(this, group, player => TargetNameText.SetPlain(player.PlayerName.Value ?? "-"));
        });
    }
}
