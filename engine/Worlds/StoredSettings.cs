using System.Globalization;
using System.Text.Json;

namespace Borvane.Engine;

/// <summary>
/// Texts and numbers by key that are kept between runs of the program. A crash while saving leaves the old file intact.
/// </summary>
public sealed class StoredSettings
{
    private readonly Dictionary<string, string> values = [];
    private readonly string? path;
    private readonly Log log;
    private readonly bool isSecret;
    private bool isChanged;

    /// <summary>
    /// Why the last attempt to save has failed. It is logged only once, though the game tries again every few seconds.
    /// </summary>
    private string? trouble;

    /// <param name="isSecret">Whether only this user may read the file.</param>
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

    /// <summary>
    /// Returns the stored value, or the fallback if there is none. A value that can't be read is logged and removed.
    /// </summary>
    public T Get<T>(string key, T fallback)
    {
        if (!values.TryGetValue(key, out var text))
            return fallback;

        try
        {
            return Read<T>(text);
        }
        catch (Exception error) when (error is FormatException or OverflowException or ArgumentException)
        {
            Drop(key, text);
            return fallback;
        }
    }

    public void Set<T>(string key, T value)
    {
        var text = value is Enum level ? level.ToString("D") : Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
        if (values.TryGetValue(key, out var old) && old == text)
            return;

        values[key] = text;
        isChanged = true;
    }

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
            trouble = null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            if (trouble != error.Message)
                log.Warning($"The settings can't be saved: {error.Message}");

            trouble = error.Message;
        }
    }

    private static T Read<T>(string text)
    {
        if (!typeof(T).IsEnum)
        {
            var value = Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture);
            return value is float number && !float.IsFinite(number) ? throw new FormatException() : (T)value;
        }

        var level = Enum.Parse(typeof(T), text);
        return Enum.IsDefined(typeof(T), level) ? (T)level : throw new FormatException();
    }

    private void Drop(string key, string value)
    {
        values.Remove(key);
        log.Warning($"{path}: {key} can't be {(isSecret ? "read" : value)}; the game goes on with its default.");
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
            foreach (var (key, value) in JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(File.ReadAllText(from)) ?? [])
            {
                // Values that were edited by hand may lack their quotes.
                if (value.ValueKind is JsonValueKind.String or JsonValueKind.Number or JsonValueKind.True or JsonValueKind.False)
                    values[key] = value.ToString();
                else
                    Drop(key, value.GetRawText());
            }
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
