namespace Borvane.Engine;

/// <summary>
/// A log on disk. One that has grown too long is kept beside a new one, in place of the one before it: whoever makes a server
/// talk does not fill its disk.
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
