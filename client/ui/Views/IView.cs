namespace Borvane.Client.Ui;

/// <summary>What a route controls of its view.</summary>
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
