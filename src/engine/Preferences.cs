using System.Text.Encodings.Web;
using System.Text.Json;

namespace Engine;

/// <summary>
/// What the player chose, kept from one start to the next in one readable file. An entry is a number or a text; asked for
/// as the other it counts as missing. Any thread may use it.
/// </summary>
public sealed class Preferences
{
    private readonly Lock gate = new();
    private readonly Lock saving = new();
    private readonly SortedDictionary<string, object> entries = new(StringComparer.Ordinal);
    private readonly string? file;
    private int changes, saved, tried;

    /// <summary>Kept in memory only.</summary>
    public Preferences() { }

    /// <summary>A file that makes no sense is put aside under another name, and all entries begin anew.</summary>
    public Preferences(string file)
    {
        this.file = file;
        try
        {
            if (File.Exists(file))
                ReadOrPutAside(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Saving would replace what couldn't be read this time.
            this.file = null;
            EngineConsole.Warn($"The preferences can't be read and won't be saved: {e.Message}");
        }
    }

    public int GetInt(string key, int missing = 0) => Find(key) switch
    {
        int number => number,
        float number when number == (int)number => (int)number,
        _ => missing,
    };

    public float GetFloat(string key, float missing = 0) => Find(key) switch
    {
        int number => number,
        float number => number,
        _ => missing,
    };

    public string GetText(string key, string missing = "") => Find(key) as string ?? missing;

    public bool Has(string key) => Find(key) is not null;

    public void Set(string key, int value) => Put(key, value);
    public void Set(string key, string value) => Put(key, value);

    public void Set(string key, float value)
    {
        if (!float.IsFinite(value))
            throw new ArgumentOutOfRangeException(nameof(value), value, $"\"{key}\" must be a finite number");
        Put(key, value);
    }

    public void Delete(string key)
    {
        lock (gate)
            changes += entries.Remove(key) ? 1 : 0;
    }

    public void DeleteAll()
    {
        lock (gate)
        {
            entries.Clear();
            changes++;
        }
    }

    /// <summary>Writes what changed. The file is whole at any time: either the old one or the new one.</summary>
    public void Save()
    {
        // Nobody who asks for an entry waits for the disk.
        lock (saving)
        {
            byte[] text;
            lock (gate)
            {
                if (changes == saved || file is null)
                    return;
                tried = changes;
                text = Write();
            }
            try
            {
                Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
                using (var stream = File.Create(file + ".new"))
                {
                    stream.Write(text);
                    stream.Flush(flushToDisk: true);
                }
                File.Move(file + ".new", file, overwrite: true);
                saved = tried;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                EngineConsole.Error($"The preferences can't be saved: {e.Message}");
            }
        }
    }

    /// <summary>Saves on another thread what changed since the last try: not every game ends as it should.</summary>
    public void SaveLater()
    {
        lock (gate)
        {
            if (changes == tried || file is null)
                return;
        }
        ThreadPool.QueueUserWorkItem(_ => Save());
    }

    private object? Find(string key)
    {
        lock (gate)
            return entries.GetValueOrDefault(key);
    }

    private void Put(string key, object value)
    {
        lock (gate)
        {
            changes += value.Equals(entries.GetValueOrDefault(key)) ? 0 : 1;
            entries[key] = value;
        }
    }

    private void ReadOrPutAside(string file)
    {
        try
        {
            Read(File.ReadAllBytes(file));
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            entries.Clear();
            File.Move(file, file + ".broken", overwrite: true);
            EngineConsole.Warn($"The preferences begin anew, the old ones are kept in {file}.broken: {e.Message}");
        }
    }

    private void Read(byte[] json)
    {
        using var document = JsonDocument.Parse(json);
        foreach (var entry in document.RootElement.EnumerateObject())
        {
            entries[entry.Name] = entry.Value.ValueKind == JsonValueKind.String ? entry.Value.GetString()!
                : entry.Value.TryGetInt32(out var whole) ? whole
                : entry.Value.GetSingle();
        }
    }

    private byte[] Write()
    {
        using var text = new MemoryStream();
        using var writer = new Utf8JsonWriter(text, new() { Indented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping });
        writer.WriteStartObject();
        foreach (var (key, value) in entries)
        {
            writer.WritePropertyName(key);
            if (value is int whole)
                writer.WriteNumberValue(whole);
            else if (value is float number)
                writer.WriteNumberValue(number);
            else
                writer.WriteStringValue((string)value);
        }
        writer.WriteEndObject();
        writer.Flush();
        return text.ToArray();
    }
}
