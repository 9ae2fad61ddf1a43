namespace Borvane.Engine;

public sealed partial class World
{
    /// <summary>
    /// Shows a page in the system's browser. Only http and https addresses are accepted, because the address may come from a
    /// server.
    /// </summary>
    public void OpenPage(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("https" or "http"))
        {
            Log.Warning($"'{address}' is not a web address, so it is not opened in the browser.");
            return;
        }

        Log.Info($"Opening {page.GetLeftPart(UriPartial.Authority)} in the browser");
        Log.Guard(() => Options.OpenPage?.Invoke(page.AbsoluteUri), this);
    }
}
