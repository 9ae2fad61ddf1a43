namespace Borvane.Client.Services;

/// <summary>
/// Fetches the inventory after each request that may have changed it. The reply to that request may have been lost, received
/// twice, or overtaken by another one, which this corrects.
/// </summary>
internal static class Recount
{
    private static readonly WorldLocal<SerialDisposable> Running = new(() => new());

    /// <summary>Replaces a fetch that is still running, as that began before the latest change.</summary>
    public static void Begin()
    {
        if (ServiceLocator.TryResolve<IInventoryService>(out var inventory))
            Running.Value.Disposable = inventory.FetchInventory().UntilAnswered().Subscribe(typeof(Recount), static _ => { });
    }
}
