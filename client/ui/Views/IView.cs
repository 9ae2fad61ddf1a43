namespace Borvane.Client.Ui;

/// <summary>What a route does with its screen.</summary>
public interface IView
{
    bool IsInteractable { get; }

    /// <summary>Whether it is shown.</summary>
    bool IsActivated { get; }

    void EnableInteraction();

    void DisableInteraction();

    /// <summary>Shows it.</summary>
    void ActivateView();

    /// <summary>Hides it.</summary>
    void DeactivateView();
}

/// <summary>The base of every view.</summary>
public abstract class ReactiveView : Component, IView
{
    public abstract bool IsInteractable { get; }

    public abstract bool IsActivated { get; }

    public abstract void EnableInteraction();

    public abstract void DisableInteraction();

    public abstract void ActivateView();

    public abstract void DeactivateView();
}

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
