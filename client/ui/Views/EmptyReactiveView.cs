namespace Borvane.Client.Ui;

/// <summary>A view that has nothing to bind.</summary>
public sealed class EmptyReactiveView : ReactiveView
{
    private bool isInteractable;
    private bool isActivated;

    public override bool IsInteractable => isInteractable;

    public override bool IsActivated => isActivated;

    public override void EnableInteraction() => isInteractable = true;

    public override void DisableInteraction() => isInteractable = false;

    public override void ActivateView() => Show(true);

    public override void DeactivateView() => Show(false);

    private void Show(bool isShown)
    {
        isActivated = isShown;
        if (!IsDestroyed)
            Object.IsActive = isShown;
    }
}
