using System.Runtime.CompilerServices;

namespace Borvane.Engine;

public enum LogLevel
{
    Information,
    Warning,
    Error,
    Exception,
}

/// <summary>
/// One line of the log. <paramref name="About"/> is the object concerned, if any; <paramref name="Source"/> is the name of the
/// source file that wrote it.
/// </summary>
public readonly record struct LogLine(LogLevel Level, string Text, object? About, string Source);

/// <summary>A world's log. Any thread may write to it, and none has to wait for the console.</summary>
public sealed class Log(Clock clock, bool toConsole) : IDisposable
{
    private const long LongestFile = 100_000_000;
    private const int LongestText = 10_000;

    private readonly Lock gate = new();
    private readonly ConsoleOutput? console = toConsole ? new() : null;
    private LogFile? file;

    /// <summary>Raised on the thread that logs.</summary>
    public event Action<LogLine>? Written;

    public void Info(string text, object? about = null, [CallerFilePath] string source = "") =>
        Write(LogLevel.Information, text, about, source);

    public void Warning(string text, object? about = null, [CallerFilePath] string source = "") =>
        Write(LogLevel.Warning, text, about, source);

    public void Error(string text, object? about = null, [CallerFilePath] string source = "") =>
        Write(LogLevel.Error, text, about, source);

    public void Exception(Exception error, object? about = null, [CallerFilePath] string source = "") =>
        Write(LogLevel.Exception, about is null ? error.ToString() : $"{about}: {error}", about, source);

    /// <summary>Runs an action and logs what it throws.</summary>
    public void Guard(Action action, object? about, [CallerFilePath] string source = "")
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Exception(error, about, source);
        }
    }

    /// <summary>Calls all handlers of an event. If one throws, the exception is logged and the others are still called.</summary>
    public void Tell<T>(T? listeners, Action<T> tell, [CallerFilePath] string source = "")
        where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Guard(() => tell(listener), listener.Target, source);
    }

    /// <summary>
    /// Writes the log to a file too, as servers do. If the file can't be opened, the program goes on without it.
    /// </summary>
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
            Warning($"The log can't be written to a file: {error.Message}");
        }
    }

    public void Dispose()
    {
        lock (gate)
        {
            file?.Dispose();
            file = null;
        }

        console?.Dispose();
    }

    public void Write(LogLevel level, string text, object? about = null, [CallerFilePath] string source = "")
    {
        var line = new LogLine(level, text, about, Path.GetFileNameWithoutExtension(source));
        PassOn($"{clock.UtcNow:dd-MM-yyyy HH:mm:ss} {level} {line.Source}: {Tame(text)}", level >= LogLevel.Warning);
        Written?.Invoke(line);
    }

    /// <summary>Writes a line that comes from another program's log.</summary>
    public void PassOn(string line, bool isTrouble)
    {
        console?.Write(line, isTrouble);
        lock (gate)
            Keep(line);
    }

    /// <summary>
    /// Makes a text safe that may contain input from clients. It can't forge log lines, as all its lines but the first are
    /// indented, and can't control a terminal, as control characters are replaced.
    /// </summary>
    private static string Tame(string text)
    {
        if (text.Length > LongestText)
            text = $"{text.AsSpan(0, LongestText)} ...";

        if (!text.Any(char.IsControl))
            return text;

        var lines = text.ReplaceLineEndings("\n").Split('\n');
        return string.Join($"{Environment.NewLine}    ", lines.Select(line => string.Concat(line.Select(letter => char.IsControl(letter) ? '?' : letter))));
    }

    private void Keep(string text)
    {
        try
        {
            file?.Write(text);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // A full disk ends the log file, not the match.
            file = null;
            console?.Write($"The log file ends here: {error.Message}", isTrouble: true);
        }
    }
}
