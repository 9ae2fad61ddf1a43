using System.Runtime.InteropServices;

namespace Borvane.Engine;

/// <summary>
/// Ends a program in good order when it gets a signal: by Ctrl+C, from the system, or because its terminal or session closes.
/// </summary>
public sealed class EndSignals : IDisposable
{
    private readonly PosixSignalRegistration[] registrations;
    private volatile bool isClosing;

    public EndSignals(World world)
    {
        void End(PosixSignalContext signal)
        {
            signal.Cancel = true;
            isClosing = OperatingSystem.IsWindows() && signal.Signal != PosixSignal.SIGINT;
            world.Post(world.Quit);

            // After its console was closed, Windows kills the program when this handler returns, at the latest after five seconds.
            if (isClosing)
                Thread.Sleep(Timeout.Infinite);
        }

        registrations = [.. new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP }.Select(signal => PosixSignalRegistration.Create(signal, End))];
    }

    public void Dispose()
    {
        // Windows can't remove a handler while it runs.
        if (isClosing)
            return;

        foreach (var registration in registrations)
            registration.Dispose();
    }
}
