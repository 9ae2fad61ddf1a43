namespace Borvane.Engine;

public enum LogLevel
{
    Information,
    Warning,
    Error,
    Exception,
}

/// <summary>One line of the log. <paramref name="About"/> is the object concerned, if any.</summary>
public readonly record struct LogLine(LogLevel Level, string Text, object? About);

/// <summary>A world's log. Any thread may write; texts go out exactly as given.</summary>
public sealed class Log(Clock clock, bool toConsole) : IDisposable
{
    private const long LongestFile = 100_000_000;

    private readonly Lock gate = new();
    private LogFile? file;

    /// <summary>Raised on the thread that logs.</summary>
    public event Action<LogLine>? Written;

    public void Info(string text, object? about = null) => Write(new(LogLevel.Information, text, about));

    public void Warning(string text, object? about = null) => Write(new(LogLevel.Warning, text, about));

    public void Error(string text, object? about = null) => Write(new(LogLevel.Error, text, about));

    public void Exception(Exception error, object? about = null) =>
        Write(new(LogLevel.Exception, about is null ? error.ToString() : $"{about}: {error}", about));

    /// <summary>Runs an action and logs what it throws.</summary>
    public void Guard(Action action, object? about)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Exception(error, about);
        }
    }

    /// <summary>Tells all listeners of an event, also those behind one that throws.</summary>
    public void Tell<T>(T? listeners, Action<T> tell)
        where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Guard(() => tell(listener), listener.Target);
    }

    /// <summary>Writes to a file too, with times, as servers do. Where that can't be, the program does without.</summary>
    public void AlsoTo(string path, long longest = LongestFile)
    {
        try
        {
            var opened = new LogFile(path, longest);
            lock (gate)
            {
                file?.Dispose();
                file = opened;
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Warning($"The log is not kept in a file: {error.Message}");
        }
    }

    public void Dispose()
    {
        lock (gate)
        {
            file?.Dispose();
            file = null;
        }
    }

    public void Write(LogLevel level, string text, object? about = null) => Write(new(level, text, about));

    private void Write(LogLine line)
    {
        if (toConsole)
            (line.Level >= LogLevel.Error ? Console.Error : Console.Out).WriteLine(line.Text);

        lock (gate)
            Keep($"{clock.UtcNow:dd-MM-yyyy HH:mm:ss} {line.Level} {line.Text}");

        Written?.Invoke(line);
    }

    private void Keep(string text)
    {
        try
        {
            file?.Write(text);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // A full disk ends the file, not the match.
            file = null;
        }
    }
}
