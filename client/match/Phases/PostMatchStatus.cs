using Borvane.Client.Flow.State;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Phases;

/// <summary>When the match is over for the player: shows the winner, if there is one, and then the results.</summary>
public sealed class PostMatchStatusViewModel : PanelViewModel
{
    private readonly Navigator navigator;
    private readonly IRoute resultsRoute;
    private readonly IStateEvents events = ServiceLocator.Resolve<IStateEvents>();

    /// <param name="activeDuration">Seconds for which the winner is shown.</param>
    /// <param name="postMatchTransitionDelay">Seconds before that.</param>
    public PostMatchStatusViewModel(
        Navigator navigator, IRoute victoryRoute, IRoute resultsRoute, int activeDuration, float postMatchTransitionDelay, CompositeDisposable disposables)
        : base(navigator)
    {
        this.navigator = navigator;
        this.resultsRoute = resultsRoute;
        ActiveDuration = activeDuration;
        var session = ServiceLocator.Resolve<MatchSessionModel>();
        var players = ServiceLocator.Resolve<PlayerManager>();
        var state = ServiceLocator.Resolve<IClientStateMachine>().State;
        state
            .CombineLatest(players.TrackedEntity, session.PlayersAlive, session.ResultPosition, (present, tracked, alive, place) =>
                (IsDue: present == ClientState.PostMatch && tracked is not null, Alive: alive, Place: place))
            .FirstAsync(match => match.IsDue)
            .SelectMany(match => match switch
            {
                { Alive: > 1 } => Observable.Return(Unit.Default),
                { Place: 1 } => World.Current.After(postMatchTransitionDelay).AsUnit(),
                _ => players.SpectatorEntity.WhereNotNull().SelectMany(_ => World.Current.After(postMatchTransitionDelay)).AsUnit(),
            })
            .Listen(this, disposables, _ => navigator.NavigateTo(victoryRoute));

        // Without a connection no winner can be shown any more.
        state.CombineLatest(events.NetworkState, (present, network) => present == ClientState.PostMatch && network == NetworkConnectionState.Disconnected)
            .FirstTrue()
            .Where(_ => navigator.CurrentRoute.Value != resultsRoute)
            .Listen(this, disposables, _ => Finish());
    }

    public int ActiveDuration { get; }

    public void NavigateToResult() => navigator.NavigateTo(resultsRoute);

    /// <summary>Shows players their results. Spectators go straight back to the lobby.</summary>
    public void Finish()
    {
        if (!events.JoinAsSpectator.Value)
        {
            NavigateToResult();
            return;
        }

        NetworkManager.Instance?.Client.Stop();
        events.CompletePostMatch(restart: false);
    }
}

/// <summary>Makes the view model of the winner's screen.</summary>
public sealed class PostMatchStatusViewModelProvider : ReactiveViewModelProvider<PostMatchStatusViewModel>
{
    public required Route VictoryRoute { get; init; }

    public required Route ResultsRoute { get; init; }

    /// <summary>Seconds for which the winner is shown; one more is added.</summary>
    public int ActiveDuration { get; init; } = 3;

    /// <summary>Seconds.</summary>
    public float PostMatchTransitionDelay { get; init; } = 1.2f;

    public override PostMatchStatusViewModel ViewModel => field ??= new(
        Navigator.Of(Object), VictoryRoute, ResultsRoute, ActiveDuration, PostMatchTransitionDelay, Subscriptions);

    protected override void Started() => _ = ViewModel;
}

/// <summary>Moves the camera to the winner and shows the winner's name.</summary>
public sealed class PostMatchStatusView : ReactiveView<PostMatchStatusViewModel>
{
    /// <summary>Off until the winner is shown.</summary>
    public required VirtualCamera PostMatchCamera { get; init; }

    /// <summary>Shown together with the winner.</summary>
    public required Widget Content { get; init; }

    /// <summary>Announces a victory only if the player has won.</summary>
    public required Ribbon Title { get; init; }

    public required Label PlayerName { get; init; }

    protected override void Created()
    {
        base.Created();
        Content.Object.IsActive = false;
        WhenActivated((status, group) =>
        {
            var alive = ServiceLocator.Resolve<MatchSessionModel>().PlayersAlive;
            ServiceLocator.Resolve<PlayerManager>().TrackedEntity.WhereNotNull().Take(1)
                .SelectMany(tracked => alive.Value > 1 ? Observable.Return(0L) : Show(tracked, status.ActiveDuration + 1))
                .Listen(this, group, _ => status.Finish());
        });
    }

    private IObservable<long> Show(PlayerEntity winner, double seconds)
    {
        var hasWon = ServiceLocator.Resolve<MatchSessionModel>().ResultPosition.Value == 1;
        Title.Term = hasWon ? ScriptTerms.ui_post_match_victory_status : ScriptTerms.ui_post_match_status;
        PlayerName.SetPlain(winner.PlayerName.Value ?? "");
        winner.CharacterVisibility.SetInPostMatch();
        var figure = winner.GraphicalObject;

        // The player who was killed last may still be behind a house, which would dissolve in this close-up.
        World.View.KeptInSight.RemoveAll(kept => kept.Object.GetInParents<PlayerEntity>() != winner);
        var camera = PostMatchCamera.Object;
        camera.Position = figure.Position + Vector3.UnitY;
        PostMatchCamera.Yaw = MathF.Atan2(-figure.Forward.X, -figure.Forward.Z) * 180 / MathF.PI;
        camera.IsActive = Content.Object.IsActive = true;
        return World.After(seconds);
    }
}
