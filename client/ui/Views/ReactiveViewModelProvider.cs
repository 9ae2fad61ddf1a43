namespace Borvane.Client.Ui;

/// <summary>Makes and owns the view model of the views on its object and below it.</summary>
public abstract class ReactiveViewModelProvider<T> : Component
{
    public abstract T ViewModel { get; }
}
