using System.Runtime.InteropServices;

namespace Borvane.Engine;

/// <summary>Lets a program end in good order when it is told to: by Ctrl+C, by the system, or as its terminal or session closes.</summary>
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
