namespace Borvane.Client.Ui;

/// <summary>
/// Makes the one queue of errors. It stands on the object that also holds their popup and navigator: so all of that outlives
/// scenes, and an error can be shown in each.
/// </summary>
[StepOrder(-10)]
public sealed class ErrorPopupManagerProvider : Singleton<ErrorPopupManagerProvider>
{
    private ErrorPopupManager? errorPopupManager;

    protected override void Init()
    {
        errorPopupManager = new(Get<NavigatorViewModelProvider>()!.ViewModel, Object.GetInChildren<GenericPopupViewModelProvider>()!.ViewModel);
        ServiceLocator.Register(errorPopupManager);
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        if (errorPopupManager is not null)
            ServiceLocator.Unregister(errorPopupManager);
    }
}
