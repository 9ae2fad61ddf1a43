namespace Borvane.Engine;

/// <summary>
/// A log file that is rotated when it grows too long. Only one old file is kept, so that nobody can fill a server's disk by
/// making it log.
/// </summary>
internal sealed class LogFile(string path, long longest) : IDisposable
{
    private StreamWriter writer = Open(path);

    public void Write(string line)
    {
        if (writer.BaseStream.Position >= longest)
        {
            writer.Dispose();
            File.Move(path, Path.ChangeExtension(path, $"old{Path.GetExtension(path)}"), overwrite: true);
            writer = Open(path);
        }

        writer.WriteLine(line);
    }

    public void Dispose() => writer.Dispose();

    private static StreamWriter Open(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        return new(path, append: true) { AutoFlush = true };
    }
}
