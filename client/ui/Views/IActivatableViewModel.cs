using System.Runtime.CompilerServices;

namespace Borvane.Client.Ui;

/// <summary>A view model that is active only while a view shows it.</summary>
public interface IActivatableViewModel
{
    /// <summary>Stays the same for the view model's whole life.</summary>
    ViewModelActivator Activator { get; }
}

/// <summary>
/// Sets what a view model does while it is active: a block runs at each activation, and the disposables that it hands over are
/// disposed when that ends.
/// </summary>
public static class ViewForMixins
{
    // A lambda that fits several overloads uses this one.
    [OverloadResolutionPriority(1)]
    public static void WhenActivated(this IActivatableViewModel item, Action<CompositeDisposable> block)
    {
        ArgumentNullException.ThrowIfNull(item);
        item.Activator.AddActivationBlock(block);
    }

    public static void WhenActivated(this IActivatableViewModel item, Action<Action<IDisposable>> block) =>
        item.WhenActivated((CompositeDisposable group) => block(group.Add));

    public static void WhenActivated(this IActivatableViewModel item, Func<IEnumerable<IDisposable>> block) =>
        item.WhenActivated((CompositeDisposable group) =>
        {
            foreach (var disposable in block())
                group.Add(disposable);
        });
}
