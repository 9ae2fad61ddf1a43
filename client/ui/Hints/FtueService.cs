using Borvane.Client.Progression;

namespace Borvane.Client.Ui;

/// <summary>The hints that a player sees once.</summary>
[Flags]
public enum MetaState
{
    AboutPerks = 1,
    PerksUpgrading = 2,
    Crafting = 4,
    ShowEquipGrenadePrompt = 8,
}

/// <summary>Remembers which hints the player has seen.</summary>
public interface IFtueService
{
    /// <summary>The hints that the player has seen, as flags.</summary>
    IReadOnlyReactiveProperty<uint> MetaState { get; }

    /// <summary>Whether all of these were seen.</summary>
    bool IsStateSet(MetaState state);

    void AddState(MetaState state);
}

/// <inheritdoc cref="IFtueService"/>
public sealed class FtueService : IFtueService, IDisposable
{
    private const int VERSION = 1;

    private readonly ReactiveProperty<uint> metaState;

    public FtueService(IPlayerSessionModel playerSessionModel)
    {
        if (playerSessionModel.GetFtueVersion() != VERSION)
            playerSessionModel.SetFtueVersion(VERSION);

        metaState = new(playerSessionModel.GetFtueData());
        metaState.Subscribe(this, playerSessionModel.SetFtueData);
    }

    public IReadOnlyReactiveProperty<uint> MetaState => metaState;

    public static bool IsStateSet(uint currentState, MetaState state) => ((uint)state & ~currentState) == 0;

    public bool IsStateSet(MetaState state) => IsStateSet(metaState.Value, state);

    public void AddState(MetaState state) => metaState.Value |= (uint)state;

    public void Dispose() => metaState.Dispose();
}

/// <summary>Hints that the generic popup shows.</summary>
public static class FtueServiceUtility
{
    /// <summary>Shows the hint about perks. Without a service, it isn't remembered as seen.</summary>
    public static IObservable<Unit> ShowAboutPerks(GenericPopupViewModel genericPopupViewModel, Navigator navigator, IFtueService? ftueService) =>
        genericPopupViewModel
            .ShowPopUp(
                new()
                {
                    Header = ScriptTerms.title_information,
                    Title = ScriptTerms.ui_perks_about_title,
                    Desc = ScriptTerms.ui_perks_about_description,
                    OkButtonText = ScriptTerms.btn_ok,
                    PopupActions = GenericPopupActions.Ok,
                    IsLocalized = true,
                },
                navigator)
            .Do(isRead =>
            {
                if (isRead)
                    ftueService?.AddState(MetaState.AboutPerks);
            })
            .AsUnit();
}
