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
/// One line of the log. <paramref name="About"/> is the object concerned, if any; <paramref name="Source"/> names the file that says it.
/// </summary>
public readonly record struct LogLine(LogLevel Level, string Text, object? About, string Source);

/// <summary>A world's log. Any thread may write, and none waits for whoever reads it.</summary>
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

    /// <summary>Tells all listeners of an event, also those behind one that throws.</summary>
    public void Tell<T>(T? listeners, Action<T> tell, [CallerFilePath] string source = "")
        where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Guard(() => tell(listener), listener.Target, source);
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

        console?.Dispose();
    }

    public void Write(LogLevel level, string text, object? about = null, [CallerFilePath] string source = "")
    {
        var line = new LogLine(level, text, about, Path.GetFileNameWithoutExtension(source));
        PassOn($"{clock.UtcNow:dd-MM-yyyy HH:mm:ss} {level} {line.Source}: {Tame(text)}", level >= LogLevel.Warning);
        Written?.Invoke(line);
    }

    /// <summary>Writes a line that another program's log has made.</summary>
    public void PassOn(string line, bool isTrouble)
    {
        console?.Write(line, isTrouble);
        lock (gate)
            Keep(line);
    }

    /// <summary>
    /// What strangers say may stand in a text. It forges no lines, as the second and those after it are indented, and it gives no
    /// commands to a terminal.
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
            // A full disk ends the file, not the match.
            file = null;
        }
    }
}
