using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Phases;

/// <summary>The player's place in the match, and the ways back to the lobby and into the next match.</summary>
public sealed class PostMatchResultsViewModel : PanelViewModel
{
    /// <summary>Seconds for which a client that runs automatically shows the results.</summary>
    private const double AutomaticPause = 5;

    public PostMatchResultsViewModel(Navigator navigator)
        : base(navigator) => this.WhenActivated((CompositeDisposable group) =>
    {
        var session = ServiceLocator.Resolve<MatchSessionModel>();
        var events = ServiceLocator.Resolve<IStateEvents>();
        MatchPosition = session.ResultPosition;
        MatchPosition.Listen(this, group, _ => NetworkManager.Instance?.Client.Stop());
        ReturnToLobby = new ReactiveCommand().AddTo(group);
        ReturnToLobby.Listen(this, group, _ => events.CompletePostMatch(restart: false));
        Replay = new ReactiveCommand(session.JoinPrivateMatchResponse.Select(reply => reply is null)).AddTo(group);
        Replay.Listen(this, group, _ => events.CompletePostMatch(restart: true));
        if (AutorunManager.IsAutoEnabled(AutorunManager.AUTO_PUBLIC_MATCH))
            World.Current.After(AutomaticPause).Listen(this, group, _ => Replay.Execute());

        if (ClientAnalyticsService.HasInstance)
            ClientAnalyticsService.Instance.SendPlayerPerformanceData();
    });

    public IReadOnlyReactiveProperty<int> MatchPosition { get; private set; } = null!;

    public ReactiveCommand ReturnToLobby { get; private set; } = null!;

    /// <summary>Starts another match at once; disabled after a private one.</summary>
    public ReactiveCommand Replay { get; private set; } = null!;
}

/// <summary>Makes the results' view model.</summary>
public sealed class PostMatchResultsViewModelProvider : ReactiveViewModelProvider<PostMatchResultsViewModel>
{
    public override PostMatchResultsViewModel ViewModel => field ??= new(Navigator.Of(Object));
}

/// <summary>Shows the player's place as an ordinal number.</summary>
public sealed class PostMatchResultsView : SelectableView<PostMatchResultsViewModel, PostMatchResultsViewModelProvider>, ICancellable
{
    public required Label MatchPosition { get; init; }

    public required Label MatchPositionSuperscript { get; init; }

    public required Button ReturnToLobbyButton { get; init; }

    public required Button ReplayButton { get; init; }

    /// <summary>For the winner only.</summary>
    public required Widget Cheer { get; init; }

    public required FinalBow Hero { get; init; }

    /// <summary>After a private match the button for the next one is hidden.</summary>
    protected override SceneObject DefaultSelectable => ReplayButton.Object.IsActive ? base.DefaultSelectable : ReturnToLobbyButton.Object;

    public bool Cancel()
    {
        ReturnToLobbyButton.Use();
        return true;
    }

    protected override void Created()
    {
        base.Created();
        WhenActivated((results, group) =>
        {
            results.MatchPosition.Listen(this, group, place =>
            {
                MatchPosition.Text = $"{place}";
                MatchPositionSuperscript.Text = TextUtility.GetOrdinal(MatchPosition.Text);
                MatchPosition.Color = MatchPositionSuperscript.Color = place == 1 ? Palette.Honey : Color.White;
                Cheer.Object.IsActive = place == 1;
                Hero.Begin(hasWon: place == 1);
            });
            results.ReturnToLobby.BindTo(ReturnToLobbyButton).AddTo(group);
            ReplayButton.Object.IsActive = results.Replay.CanExecute.Value;
            results.Replay.BindTo(ReplayButton).AddTo(group);
        });
    }
}

/// <summary>Texts for numbers.</summary>
public static class TextUtility
{
    /// <summary>Returns the suffix of an ordinal number: 1st, 2nd, 11th.</summary>
    public static string GetOrdinal(string numberText) => numberText switch
    {
        [.., '1', _] => "th",
        [.., '1'] => "st",
        [.., '2'] => "nd",
        [.., '3'] => "rd",
        _ => "th",
    };
}
