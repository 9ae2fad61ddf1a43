namespace Borvane.Client.Ui;

/// <summary>
/// Builds the layer that shows errors above everything else, and the service that restores a lost selection. A world has only
/// one, which outlives scenes: a second one removes itself at once.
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
