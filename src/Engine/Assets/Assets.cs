using System.Text;

namespace Engine;

/// <summary>Creates an asset of this type from the bytes at a path. Returns null if they contain something else.</summary>
public delegate object? AssetReader(Type type, string path, byte[] data);

/// <summary>
/// Loads assets by their path. The same path gives the same object until it is unloaded or the language
/// changes. A missing asset gives null and one line in the log. Main thread only.
/// </summary>
public static class Assets
{
    // Replaced as a whole, because loads in the background walk through it.
    static IAssetSource[] _sources = [];
    static readonly List<(Func<Type, bool> Reads, AssetReader Read)> Readers =
    [
        (type => type == typeof(Sprite), (_, path, data) => SpriteFile.Read(path, data).FirstOrDefault()),
        (type => type == typeof(Texture), (_, path, _) => Load<Sprite>(path) is { } sprite ? Texture.Of(sprite) : null),
        (type => type == typeof(Sound), (_, path, data) => Sound.Read(path, data)),
        (type => type == typeof(Mixer), (_, _, data) => Mixer.Read(data)),
        (type => type == typeof(VideoClip), (_, path, _) => Load<Template>(path) is { } template ? new VideoClip(template) : null),
        (type => type == typeof(Font), (_, path, data) => Font.Read(path, data)),
        (type => type == typeof(string), (_, _, data) => Encoding.UTF8.GetString(data)),
        (type => type == typeof(byte[]), (_, _, data) => data),
        (type => type == typeof(Template), (_, path, _) => Template.Read(path)),
        // A component is loaded as part of an object that is created from its template, is in no scene, and only serves to be copied.
        (typeof(Component).IsAssignableFrom,
            (type, path, _) => Load<Template>(path)?.CreateModel().Components.FirstOrDefault(type.IsInstanceOfType)),
    ];
    static readonly Dictionary<(string Path, Type Type), object> Loaded = [];
    static readonly Dictionary<(string Path, Type Type), Array> LoadedLists = [];
    /// <summary>The types that each path has been loaded as, so that unloading a scene's assets needn't search through thousands of others.</summary>
    static readonly Dictionary<string, List<Type>> LoadedTypes = [];
    /// <summary>Assets loaded from exactly the sources of the last <see cref="Restart"/>. A restart with the same sources needn't read them again.</summary>
    static readonly Dictionary<(string Path, Type Type), object> RestartCache = [];
    static IAssetSource[] _restartSources = [];

    static Assets() => TextTables.LanguageChanged.Subscribe(_ =>
    {
        foreach (var key in Loaded.Keys.Where(key => CanContainText(key.Type)).ToArray()) Loaded.Remove(key);
        LoadedLists.Clear();
        RestartCache.Clear();
    });

    /// <summary>Whether assets of this type have to be read again in another language. Pictures can contain text, and templates contain pictures.</summary>
    static bool CanContainText(Type type) =>
        type == typeof(Sprite) || type == typeof(Texture) || type == typeof(Template) || type.IsAssignableTo(typeof(Component));

    /// <summary>The sources of assets, in the order in which they are searched.</summary>
    public static IReadOnlyList<IAssetSource> Sources => _sources;

    /// <param name="first">Whether it is searched before the existing ones.</param>
    public static void AddSource(IAssetSource source, bool first = false) =>
        _sources = first ? [source, .. _sources] : [.. _sources, source];

    public static void RemoveSource(IAssetSource source) => _sources = [.. _sources.Where(s => s != source)];

    /// <summary>Adds a reader for one type of asset, or for several. It takes precedence over earlier readers.</summary>
    public static void AddReader(Func<Type, bool> reads, AssetReader reader) => Readers.Insert(0, (reads, reader));

    public static void AddReader<T>(Func<string, byte[], T?> reader) where T : class =>
        AddReader(type => type == typeof(T), (_, path, data) => reader(path, data));

    public static bool Has(string path) => _sources.Any(source => source.Has(path)) || TemplateFamilies.Find(path) is not null;

    public static T? Load<T>(string path) where T : class
    {
        if (Loaded.TryGetValue((path, typeof(T)), out var known)) return (T)known;
        if (ReadBytes(path) is not { } data)
        {
            Log.Once(LogKind.Warning, $"no asset \"{path}\"");
            return null;
        }
        return Parse<T>(path, data);
    }

    /// <summary>Reads on another thread, then makes the asset on this one.</summary>
    public static async Task<T?> LoadAsync<T>(string path) where T : class
    {
        if (Loaded.TryGetValue((path, typeof(T)), out var known)) return (T)known;
        var data = await Task.Run(() => ReadBytes(path));
        // It may have been loaded meanwhile, and there is only one object for a path.
        if (data is null || Loaded.ContainsKey((path, typeof(T)))) return Load<T>(path);
        return Parse<T>(path, data);
    }

    /// <summary>All sprites of a sheet in their order, or everything of a type below a folder.</summary>
    public static T[] LoadAll<T>(string folderOrSheet) where T : class
    {
        if (LoadedLists.TryGetValue((folderOrSheet, typeof(T)), out var known)) return (T[])known;
        T[] all;
        if (typeof(T) == typeof(Sprite) && ReadBytes(folderOrSheet) is { } sheet)
            all = (T[])(object)SpriteFile.Read(folderOrSheet, sheet);
        else
        {
            var paths = _sources.SelectMany(source => source.Below(folderOrSheet)).Distinct(StringComparer.Ordinal);
            all = [.. paths.Select(Load<T>).OfType<T>()];
        }
        if (all.Length == 0)
        {
            Log.Once(LogKind.Warning, $"no assets in \"{folderOrSheet}\"");
            return all;
        }
        LoadedLists[(folderOrSheet, typeof(T))] = all;
        return all;
    }

    /// <summary>Forgets these assets, so that the next load reads them again. Code that still holds an asset can go on using it.</summary>
    public static void Unload(params HashSet<string> paths)
    {
        foreach (var path in paths)
            if (LoadedTypes.Remove(path, out var types))
                foreach (var type in types) Loaded.Remove((path, type));
        foreach (var key in LoadedLists.Keys.Where(key => paths.Contains(key.Path)).ToArray()) LoadedLists.Remove(key);
    }

    public static void UnloadAll()
    {
        Loaded.Clear();
        LoadedLists.Clear();
        LoadedTypes.Clear();
    }

    /// <summary>Removes all sources and assets. Readers stay.</summary>
    public static void Reset()
    {
        UnloadAll();
        _sources = [];
    }

    /// <summary>
    /// Removes all assets, and uses only these sources. If the last restart had the same ones, templates, sprites and texts needn't be read again.
    /// </summary>
    public static void Restart(IAssetSource[] sources)
    {
        UnloadAll();
        if (!_restartSources.SequenceEqual(sources)) RestartCache.Clear();
        foreach (var (key, asset) in RestartCache) AddLoaded(key, asset);
        _sources = sources;
        _restartSources = sources;
    }

    static byte[]? ReadBytes(string path)
    {
        foreach (var source in _sources)
            if (source.Read(path) is { } data) return data;
        return TemplateFamilies.Find(path) is null ? null : [];
    }

    static T? Parse<T>(string path, byte[] data) where T : class
    {
        var reader = Readers.Find(reader => reader.Reads(typeof(T))).Read
            ?? throw new InvalidOperationException($"there is no reader for assets of type {typeof(T).Name}");
        try
        {
            if (reader(typeof(T), path, data) is T asset)
            {
                AddLoaded((path, typeof(T)), asset);
                // Assets of other types may have been changed by the code that uses them.
                if (_sources == _restartSources && asset is Template or Sprite or string) RestartCache[(path, typeof(T))] = asset;
                return asset;
            }
            Log.Once(LogKind.Warning, $"\"{path}\" is no {typeof(T).Name}");
        }
        catch (Exception error) when (error is InvalidDataException or EndOfStreamException or FormatException)
        {
            Log.Once(LogKind.Error, $"\"{path}\" cannot be read as {typeof(T).Name}: {error.Message}");
        }
        return null;
    }

    static void AddLoaded((string Path, Type Type) key, object asset)
    {
        Loaded[key] = asset;
        if (!LoadedTypes.TryGetValue(key.Path, out var types)) LoadedTypes[key.Path] = types = [];
        types.Add(key.Type);
    }
}
