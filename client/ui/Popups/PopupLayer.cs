namespace Borvane.Client.Ui;

/// <summary>
/// Builds what shows errors over everything else, and what finds a lost selection again. There is one in a world, which outlives
/// scenes; a second one goes at once.
/// </summary>
public static class PopupLayer
{
    private const int Order = 100;

    public static void AddTo(Scene scene)
    {
        var layer = scene.Place("popups");
        GenericPopup.AddTo(layer.Add(new ScreenRoot { Order = Order }));
        layer.Add(new NavigatorViewModelProvider());
        layer.Add(new ErrorPopupManagerProvider());
        layer.Add(new SelectionService());
    }
}
