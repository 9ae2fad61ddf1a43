namespace Borvane.Client.Services;

/// <summary>
/// Asks the backend what the player has, after each request that may have changed it. The answer to that one may have got lost, come
/// twice, or crossed another one: a new count puts it right.
/// </summary>
internal static class Recount
{
    private static readonly WorldLocal<SerialDisposable> Running = new(() => new());

    /// <summary>One that still runs began too early.</summary>
    public static void Begin()
    {
        if (ServiceLocator.TryResolve<IInventoryService>(out var inventory))
            Running.Value.Disposable = inventory.FetchInventory().UntilAnswered().Subscribe(typeof(Recount), static _ => { });
    }
}
