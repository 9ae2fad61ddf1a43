namespace Borvane.Client.Ui;

/// <summary>
/// Makes the only queue of errors. It is on the object that also holds their popup and navigator. That object outlives scenes, so
/// an error can be shown in any of them.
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
