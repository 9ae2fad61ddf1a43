using System.Runtime.CompilerServices;

namespace Borvane.Client.Ui;

/// <summary>A view model that works only while somebody shows it.</summary>
public interface IActivatableViewModel
{
    /// <summary>The same one for the view model's whole life.</summary>
    ViewModelActivator Activator { get; }
}

/// <summary>Says what a view model does while it is active: a block runs at each activation, and what it hands over ends with it.</summary>
public static class ViewForMixins
{
    // Of lambdas that fit several forms it means this one.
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
