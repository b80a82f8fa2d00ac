/*
 * Keeps a dictionary of strings in memory, filled from a JSON file on first access; the typed
 * getters parse its values and the typed setters format them with the invariant culture. Changes
 * go through ScheduleSave, which gathers them into one delayed write on a background task. Save
 * waits for that task, then writes on the caller's thread whatever is still unsaved. Both ways end
 * in Write, which replaces the file and marks the values unsaved again on failure.
 */
using System.Globalization;
using System.Text.Json;

namespace Engine;

/// <summary>
/// Small values that outlive the program. Readable before anything else starts; a change is on disk within a second,
/// and at once when the program pauses or ends.
/// </summary>
public static class Settings
{
    const string FileName = "settings.json";
    static Dictionary<string, string>? _values;
    static string? _path;
    static Task _writing = Task.CompletedTask;
    static bool _hasUnsavedChanges, _isSaveScheduled;

    static Dictionary<string, string> Values
    {
        get
        {
            // Compared on each access, because Files.DataFolder can change: the values are then
            // read from the new folder.
            var path = Files.Path(FileName);
            if (_values is null || _path != path)
            {
                _values = Read(path);
                _path = path;
                _hasUnsavedChanges = false;
                _isSaveScheduled = false;
            }
            return _values;
        }
    }

    public static string GetText(string key, string defaultValue = "") => Values.GetValueOrDefault(key, defaultValue);

    /// <summary>
    /// A missing key and text that isn't a whole number both give the default, as TryParse also
    /// fails on null.
    /// </summary>
    public static int GetInt(string key, int defaultValue = 0) =>
        int.TryParse(Values.GetValueOrDefault(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : defaultValue;

    public static float GetFloat(string key, float defaultValue = 0) =>
        float.TryParse(Values.GetValueOrDefault(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : defaultValue;

    public static bool Has(string key) => Values.ContainsKey(key);

    public static void Set(string key, string value)
    {
        if (Values.TryGetValue(key, out var old) && old == value) return;
        Values[key] = value;
        ScheduleSave();
    }

    public static void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));
    public static void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    public static void Delete(string key)
    {
        if (Values.Remove(key)) ScheduleSave();
    }

    public static void DeleteAll()
    {
        Values.Clear();
        ScheduleSave();
    }

    /// <summary>Writes what has changed, now.</summary>
    public static void Save()
    {
        // Wait for a write that is still running: its data is older and must not overwrite the new one.
        _writing.Wait();
        if (!_hasUnsavedChanges || _values is null) return;
        _hasUnsavedChanges = false;
        Write(_path!, JsonSerializer.SerializeToUtf8Bytes(_values));
    }

    static void ScheduleSave()
    {
        _hasUnsavedChanges = true;
        // Ten changes before the callback runs lead to one write, with the last values.
        if (_isSaveScheduled) return;
        _isSaveScheduled = true;
        Later.Call(.5f, static () =>
        {
            // Cleared before the early return, so that a later change can schedule again.
            _isSaveScheduled = false;
            if (!_hasUnsavedChanges || _values is null) return;
            _hasUnsavedChanges = false;
            var path = _path!;
            // Serialized before the task starts, which so gets fixed bytes and not a dictionary
            // that may change meanwhile.
            var data = JsonSerializer.SerializeToUtf8Bytes(_values);
            // Chained to the previous write, so that older data can't land last.
            _writing = _writing.ContinueWith(_ => Write(path, data), TaskScheduler.Default);
        });
    }

    static void Write(string path, byte[] data)
    {
        try
        {
            Files.Replace(path, data);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Lets the next Save or scheduled callback try again.
            _hasUnsavedChanges = true;
            Log.Error($"settings not saved: {error.Message}");
        }
    }

    static Dictionary<string, string> Read(string path)
    {
        if (!File.Exists(path)) return [];
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(path)) ?? throw new JsonException("empty");
        }
        catch (JsonException error)
        {
            // Moved away so that the next save can't overwrite it. A file that holds only a JSON
            // null ends here too.
            File.Move(path, path + ".broken", overwrite: true);
            Log.Error($"stored settings can't be read and were set aside: {error.Message}");
            return [];
        }
    }
}
