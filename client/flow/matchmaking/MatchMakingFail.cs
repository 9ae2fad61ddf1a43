using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Flow.Matchmaking;

/// <summary>Lets the player go back when no match was found.</summary>
public sealed class MatchMakingFailViewModel : PanelViewModel
{
    public MatchMakingFailViewModel(Navigator navigator)
        : base(navigator) => this.WhenActivated((CompositeDisposable group) =>
    {
        ReturnToLobby = new ReactiveCommand().AddTo(group);
        ReturnToLobby.Listen(this, group, _ => ServiceLocator.Resolve<IStateEvents>().CompleteFailMatchMaking());
    });

    public ReactiveCommand ReturnToLobby { get; private set; } = null!;
}

/// <summary>Makes the view model of the message that no match was found.</summary>
public sealed class MatchMakingFailPopupModelProvider : ReactiveViewModelProvider<MatchMakingFailViewModel>
{
    public override MatchMakingFailViewModel ViewModel => field ??= new(Navigator.Of(Object));
}

/// <summary>Shows why the player is in no match.</summary>
public sealed class MatchMakingFailView : SelectableView<MatchMakingFailViewModel, MatchMakingFailPopupModelProvider>, ICancellable
{
    public required Button ReturnToLobby { get; init; }

    public required Label ErrorText { get; init; }

    public bool Cancel()
    {
        ReturnToLobby.Use();
        return true;
    }

    protected override void Created()
    {
        base.Created();
        WhenActivated((failure, group) =>
        {
            failure.ReturnToLobby.BindTo(ReturnToLobby).AddTo(group);
            var search = ServiceLocator.Resolve<MatchMakingViewModel>();
            search.PrivateMatchCancelled.CombineLatest(search.Hindrance, (wasCancelled, hindrance) => (wasCancelled, hindrance)).Listen(this, group, failure =>
            {
                if (failure.hindrance.Length > 0)
                    ErrorText.Text = failure.hindrance;
                else
                    ErrorText.Term = failure.wasCancelled ? ScriptTerms.ui_popup_cancel_matchmaking_body : ScriptTerms.ui_popup_failed_matchmaking_body;
            });
        });
    }
}
