using System.Threading.Channels;

namespace Borvane.Engine;

/// <summary>
/// The program's console. Whoever logs never waits for it: what a pipe that nobody reads or a full disk does not take is left out.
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

    /// <summary>Trouble goes to the error output, where whoever started the program finds it.</summary>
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
                // The next line may find room again; a console that is closed takes none.
            }
        }
    }
}
