using System.Globalization;
using System.Text.Json;

namespace Borvane.Engine;

/// <summary>Texts and numbers by key that outlive the program. A crash while saving leaves the old file whole.</summary>
public sealed class StoredSettings
{
    private readonly Dictionary<string, string> values = [];
    private readonly string? path;
    private readonly Log log;
    private readonly bool isSecret;
    private bool isChanged;

    /// <param name="isSecret">Nobody else on this machine may read the file.</param>
    internal StoredSettings(string? folder, Log log, string file = "settings.json", bool isSecret = false)
    {
        this.log = log;
        this.isSecret = isSecret;
        if (folder is null)
            return;

        path = Path.Combine(folder, file);
        Load(path);
    }

    public bool Has(string key) => values.ContainsKey(key);

    public string GetText(string key, string fallback = "") => values.GetValueOrDefault(key, fallback);

    public int GetInt(string key, int fallback = 0) =>
        int.TryParse(values.GetValueOrDefault(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public float GetFloat(string key, float fallback = 0) =>
        float.TryParse(values.GetValueOrDefault(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public void Set(string key, string value)
    {
        if (values.TryGetValue(key, out var old) && old == value)
            return;

        values[key] = value;
        isChanged = true;
    }

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    public void Delete(string key) => isChanged |= values.Remove(key);

    public void Save()
    {
        if (path is null || !isChanged)
            return;

        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            var fresh = path + ".new";
            File.Delete(fresh);
            using (var stream = new FileStream(fresh, Access()))
            {
                JsonSerializer.Serialize(stream, values);
                stream.Flush(flushToDisk: true);
            }

            File.Move(fresh, path, overwrite: true);
            isChanged = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Warning($"Settings are not saved: {error.Message}");
        }
    }

    private FileStreamOptions Access()
    {
        var access = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (isSecret && !OperatingSystem.IsWindows())
            access.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;

        return access;
    }

    private void Load(string from)
    {
        if (!File.Exists(from))
            return;

        try
        {
            foreach (var (key, value) in JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(from)) ?? [])
                values[key] = value;
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            KeepDamaged(from, error);
        }
    }

    private void KeepDamaged(string damaged, Exception error)
    {
        var kept = damaged + ".damaged";
        try
        {
            File.Move(damaged, kept, overwrite: true);
            log.Warning($"The settings file can't be read ({error.Message}). It is kept as {kept}; the game starts with defaults.");
        }
        catch (Exception second) when (second is IOException or UnauthorizedAccessException)
        {
            log.Warning($"The settings file can't be read ({second.Message}); the game starts with defaults.");
        }
    }
}
