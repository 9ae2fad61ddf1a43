using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Borvane.Tests;

/// <summary>A screen for tests that need one: that of the desktop, or a virtual one that ends with the tests.</summary>
internal sealed partial class VirtualScreen : IDisposable
{
    private Process? server;

    /// <summary>The reason why there is no screen; null when there is one.</summary>
    public string? Missing { get; private set; }

    public void Open()
    {
        if (!OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable("DISPLAY") is not (null or ""))
            return;

        try
        {
            server = Process.Start(new ProcessStartInfo("Xvfb", "-displayfd 1 -screen 0 1280x720x24 -nolisten tcp -noreset")
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            })!;
        }
        catch (System.ComponentModel.Win32Exception)
        {
            Missing = "There is no screen. On Debian or Ubuntu: sudo apt install xvfb";
            return;
        }

        var number = server.StandardOutput.ReadLine();
        if (number is null)
        {
            Missing = $"The virtual screen did not start: {server.StandardError.ReadToEnd().Trim()}";
            return;
        }

        // Native libraries read the environment of the process. .NET has a copy of its own, which child processes get.
        SetVariable("DISPLAY", ":" + number, 1);
        Environment.SetEnvironmentVariable("DISPLAY", ":" + number);
    }

    public void Dispose()
    {
        if (server is null)
            return;

        if (!server.HasExited)
            server.Kill();

        server.Dispose();
    }

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int overwrite);
}
