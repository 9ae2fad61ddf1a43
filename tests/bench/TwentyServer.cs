using System.Diagnostics;
using System.Text.Json;
using System.Text.Json.Nodes;
using Borvane.Engine;
using Borvane.Game.Match;

namespace Borvane.Bench;

/// <summary>The real match server as a separate process, with a match for twenty. It ends when this object is disposed.</summary>
internal sealed class TwentyServer : IDisposable
{
    private const string Match = "match/match_alone.json";

    private readonly string folder = Directory.CreateTempSubdirectory("borvane-bench").FullName;
    private readonly Process process;

    public TwentyServer(int port)
    {
        var content = ContentFile.FindFolder();
        var program = Path.Combine(Path.GetDirectoryName(content)!, "apps", "server", "bin", "Release", "net10.0");
        foreach (var file in ContentFile.In(program))
            Write(file.Path, file.Read());

        foreach (var file in ContentFile.In(content, "client"))
            Write(Path.Combine("content", file.Path), file.Path == Match ? Enlarge(file) : file.Read());

        process = Process.Start(new ProcessStartInfo(
            "dotnet", [Path.Combine(folder, "borvane-server.dll"), LocalServer.Argument, "-server.port.override", $"{port}"])
        {
            WorkingDirectory = folder,
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
        while (process.StandardOutput.ReadLine() is { } line)
        {
            if (!line.EndsWith(LocalServer.Listening, StringComparison.Ordinal))
                continue;

            _ = process.StandardOutput.BaseStream.CopyToAsync(Stream.Null);
            return;
        }

        throw new InvalidOperationException("The match server did not start.");
    }

    /// <summary>The CPU time of the server in seconds.</summary>
    public double CoreSeconds
    {
        get
        {
            process.Refresh();
            return process.TotalProcessorTime.TotalSeconds;
        }
    }

    /// <summary>Memory that the server doesn't share with other servers on the machine.</summary>
    public double PrivateMegabytes => File.ReadLines($"/proc/{process.Id}/smaps_rollup")
        .Where(line => line.StartsWith("Private_", StringComparison.Ordinal))
        .Sum(line => double.Parse(line.Split(' ', StringSplitOptions.RemoveEmptyEntries)[1])) / 1024;

    public void Dispose()
    {
        process.StandardInput.Close();
        process.WaitForExit();
        process.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Allows twenty players, and lets the lobby wait until the clients have started on a busy machine.</summary>
    private static byte[] Enlarge(ContentFile match)
    {
        var settings = JsonNode.Parse(match.Read())!;
        settings["noOfMaxPlayers"] = 20;
        settings["matchmakingDurationSeconds"] = 30;
        return JsonSerializer.SerializeToUtf8Bytes(settings);
    }

    private void Write(string path, byte[] data)
    {
        path = Path.Combine(folder, path);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, data);
    }
}
