using System.Runtime.InteropServices;

namespace Borvane.Engine;

/// <summary>
/// Ends a program in good order when it gets a signal: by Ctrl+C, from the system, or because its terminal or session closes.
/// </summary>
public sealed class EndSignals : IDisposable
{
    private readonly PosixSignalRegistration[] registrations;

    public EndSignals(World world)
    {
        void End(PosixSignalContext signal)
        {
            signal.Cancel = true;
            world.Post(world.Quit);
        }

        registrations = [.. new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP }.Select(signal => PosixSignalRegistration.Create(signal, End))];
    }

    public void Dispose()
    {
        foreach (var registration in registrations)
            registration.Dispose();
    }
}
