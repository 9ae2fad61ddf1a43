using System.Threading.Channels;

namespace Borvane.Engine;

/// <summary>
/// Writes log lines to the console on a thread of its own, so that logging never blocks. Lines are dropped when nobody reads the
/// pipe or the disk is full.
/// </summary>
internal sealed class ConsoleOutput : IDisposable
{
    private const int MostWaiting = 1000;
    private const int MillisecondsToEnd = 500;

    private readonly Channel<(string Line, bool IsTrouble)> waiting = Channel.CreateBounded<(string, bool)>(MostWaiting);
    private readonly Thread writer;

    public ConsoleOutput()
    {
        writer = new Thread(WriteAll) { IsBackground = true, Name = "console" };
        writer.Start();
    }

    /// <summary>Warnings and errors go to the standard error output.</summary>
    public void Write(string line, bool isTrouble) => waiting.Writer.TryWrite((line, isTrouble));

    public void Dispose()
    {
        waiting.Writer.Complete();
        writer.Join(MillisecondsToEnd);
    }

    private void WriteAll()
    {
        foreach (var (line, isTrouble) in waiting.Reader.ReadAllAsync().ToBlockingEnumerable())
        {
            try
            {
                (isTrouble ? Console.Error : Console.Out).WriteLine(line);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // Ignored: the next line may succeed again, unless the console is closed.
            }
        }
    }
}
