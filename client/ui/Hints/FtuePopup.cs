using Borvane.Client.Ui.Look;

namespace Borvane.Client.Ui;

/// <summary>The texts of a hint, as terms, and its picture, if it has one.</summary>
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
        return ShowPopUp(options, navigator).Do(isRead =>
        {
            if (isRead)
                ftueService.AddState(metaState);
        });
    }
}

/// <summary>Makes the view model of hints.</summary>
public sealed class FtuePopupViewModelProvider : PopupViewModelProvider<FtuePopupViewModel>
{
    public required IReadOnlyList<FtueContent> Contents { get; init; }

    protected override FtuePopupViewModel Make() => new(Navigator.Of(Object), Contents, PopUpRoute);
}

/// <summary>Shows a hint, with its picture on top.</summary>
public sealed class FtuePopupView : PopupView<FtuePopupViewModel>
{
    protected override void Created()
    {
        base.Created();
        AnswerByButtons();
    }

    /// <summary>Builds the popup of hints on a screen.</summary>
    public static FtuePopupViewModelProvider AddTo(Widget screen, params IReadOnlyList<FtueContent> contents)
    {
        var place = screen.AddLayer("hints");
        var box = Box.Open(place, Awning.Inventory);
        var view = box.Object.Add(new FtuePopupView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            ContentImage = box.Content.Add(new Picture { Width = 170, Height = 170 }),
            HeaderText = GenericPopup.AddLine(box, TextStyle.BoxTitle),
            DescText = GenericPopup.AddLine(box, TextStyle.Text with { Size = 20 }),
            OkButton = GenericPopup.AddButton(GenericPopup.AddButtonRow(box), "ok", Paint.Honey),
        });
        return place.Object.Add(new FtuePopupViewModelProvider
        {
            Contents = contents,
            PopUpRoute = box.AddRoute(place, view),
        });
    }
}
