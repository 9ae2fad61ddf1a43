namespace Borvane.Client.Ui;

/// <summary>The part of a view that its route controls.</summary>
public interface IView
{
    bool IsInteractable { get; }

    /// <summary>Whether the view is shown.</summary>
    bool IsActivated { get; }

    void EnableInteraction();

    void DisableInteraction();

    void ActivateView();

    void DeactivateView();
}
