using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Engine;

/// <summary>
/// The key-value settings that the device keeps between runs: whole numbers, floats and texts. Every change is written through
/// at once and never by half. A damaged file is put aside under another name and the last good copy is read in its place.
/// </summary>
public sealed class SettingsStore
{
    private static readonly JsonSerializerOptions Format = new()
    {
        WriteIndented = true,
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    private readonly string? path;
    private readonly SortedDictionary<string, object> values = new(StringComparer.Ordinal);

    /// <summary>Reads the file if there is one; without a path the settings live only in memory.</summary>
    public SettingsStore(string? path = null)
    {
        this.path = path;
        if (path is null || Read(path))
            return;
        if (File.Exists(path))
            PutAside(path);
        Read(BackupPath);
    }

    private string BackupPath => path + ".backup";

    public bool Has(string key) => values.ContainsKey(key);

    /// <summary>The whole number under the key, or the default when there is none or something else.</summary>
    public int GetInt(string key, int defaultValue = 0) => values.GetValueOrDefault(key) is int value ? value : defaultValue;

    public float GetFloat(string key, float defaultValue = 0) => values.GetValueOrDefault(key) is float value ? value : defaultValue;

    public string GetString(string key, string defaultValue = "") => values.GetValueOrDefault(key) as string ?? defaultValue;

    public void SetInt(string key, int value) => Set(key, value);

    public void SetFloat(string key, float value) => Set(key, value);

    public void SetString(string key, string value) => Set(key, value);

    /// <summary>Sets several at once and writes them together: each time the disk has to be waited for.</summary>
    public void SetStrings(IReadOnlyDictionary<string, string> changes)
    {
        foreach (var (key, value) in changes)
            values[key] = value;
        Write();
    }

    public void Delete(string key)
    {
        if (values.Remove(key))
            Write();
    }

    private void Set(string key, object value)
    {
        if (values.TryGetValue(key, out object? old) && old.Equals(value))
            return;
        values[key] = value;
        Write();
    }

    private void Write()
    {
        if (path is null)
            return;
        var document = new JsonObject();
        foreach (var (key, value) in values)
            document[key] = ToJson(value);
        try
        {
            if (File.Exists(path))
                File.Copy(path, BackupPath, overwrite: true);
            SafeFile.WriteAllText(path, document.ToJsonString(Format));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The game goes on with the values in memory; the next change tries again.
            Log.Error($"The settings could not be written to {path}: {error.Message}");
        }
    }

    private bool Read(string file)
    {
        if (!File.Exists(file))
            return false;
        try
        {
            if (JsonNode.Parse(File.ReadAllText(file)) is not JsonObject document)
                throw new JsonException("it is no list of settings");
            foreach (var (key, node) in document)
                if (FromJson(node) is { } value)
                    values[key] = value;
            return true;
        }
        // A key that stands there twice is an argument error, half a character in one an invalid operation.
        catch (Exception error) when (error is JsonException or ArgumentException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"The settings in {file} could not be read: {error.Message}");
            values.Clear();
            return false;
        }
    }

    // A float always carries a point or an exponent, which tells it from a whole number when read back.
    private static JsonNode? ToJson(object value)
    {
        if (value is not float number)
            return JsonValue.Create(value is int whole ? whole : null as int?) ?? JsonValue.Create((string)value);
        if (!float.IsFinite(number))
            return JsonValue.Create(number.ToString(CultureInfo.InvariantCulture));
        string text = number.ToString("R", CultureInfo.InvariantCulture);
        return JsonNode.Parse(text.AsSpan().IndexOfAny(".E") < 0 ? text + ".0" : text);
    }

    private static object? FromJson(JsonNode? node)
    {
        if (node is not JsonValue value)
            return null;
        if (value.GetValueKind() == JsonValueKind.String)
            return ReadText(value);
        if (value.GetValueKind() != JsonValueKind.Number)
            return null;
        string text = value.ToJsonString();
        if (text.AsSpan().IndexOfAny(".eE") >= 0)
            return float.Parse(text, CultureInfo.InvariantCulture);
        return int.TryParse(text, CultureInfo.InvariantCulture, out int whole) ? whole : null;
    }

    /// <summary>Half of a character that takes two, as a text that was cut off may end with, is no text.</summary>
    private static string? ReadText(JsonValue value)
    {
        try
        {
            return value.GetValue<string>();
        }
        catch (InvalidOperationException)
        {
            return null;
        }
    }

    private static void PutAside(string file)
    {
        try
        {
            File.Move(file, file + ".damaged", overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The damaged settings {file} could not be put aside: {error.Message}");
        }
    }
}
