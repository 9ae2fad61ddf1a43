using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Engine;
using WQZ;

namespace Borvane.Tests.Gallery;

/// <summary>Questions and errors, with and without a screen behind them.</summary>
internal static class PopupScreens
{
    public static void BuildQuestion(ScreenRoot root) => Build(root, new()
    {
        Header = "Hold on",
        Desc = "Swap your quests for new ones? This costs 50 Bolts.",
        OkButtonText = "OK",
        CancelButtonText = "Cancel",
        PopupActions = GenericPopupActions.Ok | GenericPopupActions.Cancel,
    });

    public static void BuildNotice(ScreenRoot root) => Build(root, new()
    {
        Header = "about_tradable_title",
        Title = "ui_quest_confirm_refresh",
        Desc = "about_tradable_description",
        IsLocalized = true,
        OkButtonText = "btn_open",
        OkButtonType = GenericPopupOkButtonType.ImportExport,
        ContentVisual = Samples.Picture("gadget_grenade_rainbow_legendary"),
        PopupActions = GenericPopupActions.Ok | GenericPopupActions.Close,
    });

    public static void BuildHint(ScreenRoot root)
    {
        ServiceLocator.Register<ISaveService>(new SaveService());
        ServiceLocator.Register<IFtueService>(new FtueService(new PlayerSessionModel()));
        root.Object.Add(new NavigatorViewModelProvider());
        var hints = FtuePopupView.AddTo(root, new FtueContent(
            MetaState.Crafting, "ui_popup_ftue_general_crafting_title", "ui_popup_ftue_general_crafting_body", Samples.Picture("gadget_grenade_name1_rare")));
        root.Object.Add(new AskOnStart(() => hints.ViewModel.Show(MetaState.Crafting)));
    }

    /// <summary>Several errors, which are shown one after the other.</summary>
    public static void BuildErrors(ScreenRoot root)
    {
        var popup = GenericPopup.AddTo(root);
        var navigator = root.Object.Add(new NavigatorViewModelProvider());
        var errors = new ErrorPopupManager(navigator.ViewModel, popup.ViewModel);
        foreach (var term in (string[])["api_error_no_internet_connection", "api_error_request_timeout", "api_error_unauthorized"])
        {
            root.Object.Add(new AskOnStart(() => errors.EnqueueError(new()
            {
                Header = "title_error",
                Desc = term,
                IsLocalized = true,
                PopupActions = GenericPopupActions.Close | GenericPopupActions.Ok,
            })));
        }
    }

    private static void Build(ScreenRoot root, GenericPopupOptions options)
    {
        var page = Page.Open(root, Awning.Quests, "ui_panel_quest_header");
        var view = page.Object.Add(new EmptyReactiveView());
        var route = root.Object.Add(new PanelRoute { View = view });
        var popup = GenericPopup.AddTo(root);
        var navigator = root.Object.Add(new NavigatorViewModelProvider { InitialRoute = route });
        root.Object.Add(new AskOnStart(() => popup.ViewModel.ShowPopUp(options, navigator.ViewModel)));
    }
}
