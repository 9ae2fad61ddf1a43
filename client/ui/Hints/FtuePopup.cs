namespace Borvane.Client.Ui;

/// <summary>What a hint says: two terms, and a picture if it has one.</summary>
public sealed record FtueContent(MetaState State, string HeaderLocalizationKey, string DescriptionLocalizationKey, ScreenPicture? Visual = null);

/// <summary>Shows a hint, and remembers that the player has seen it.</summary>
public sealed class FtuePopupViewModel(Navigator navigator, IReadOnlyList<FtueContent> contents, IRoute route) : PopUpViewModel(route)
{
    private readonly IFtueService ftueService = ServiceLocator.Resolve<IFtueService>();

    public IObservable<bool> Show(MetaState metaState)
    {
        var content = contents.FirstOrDefault(content => content.State == metaState)
            ?? throw new ArgumentException($"There is no hint for {metaState}: add it to the contents of its popup.", nameof(metaState));
        var options = new GenericPopupOptions
        {
            Header = content.HeaderLocalizationKey,
            Desc = content.DescriptionLocalizationKey,
            ContentVisual = content.Visual,
            OkButtonText = ScriptTerms.btn_ok,
            PopupActions = GenericPopupActions.Ok,
            IsLocalized = true,
        };
        return ShowPopUp(options, navigator).Do(_ => ftueService.AddState(metaState));
    }
}

/// <summary>Makes the view model of hints.</summary>
public sealed class FtuePopupViewModelProvider : PopupViewModelProvider<FtuePopupViewModel>
{
    public required IReadOnlyList<FtueContent> Contents { get; init; }

    protected override FtuePopupViewModel Make() => new(Object.GetInParents<NavigatorViewModelProvider>()!.ViewModel, Contents, PopUpRoute);
}

/// <summary>Shows a hint.</summary>
public sealed class FtuePopupView : PopupView<FtuePopupViewModel>
{
    protected override void Created()
    {
        base.Created();
        AnswerByButtons();
    }
}
