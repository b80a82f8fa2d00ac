namespace Ostra.Data;

/// <summary>
/// Keeps the archives of the last complete update in files beside the database, one per category. Each update is written
/// to a new folder, and the file "current" names it only once it is complete, so that a partial update is never read.
/// </summary>
/// <param name="language">The language's code. Each language has its own archives.</param>
public sealed class MasterCache(string language)
{
    readonly string _root = Files.Path(Path.Combine("master", language));

    string CurrentFile => Path.Combine(_root, "current");

    public IReadOnlyDictionary<string, byte[]>? Read(IEnumerable<string> keys)
    {
        if (!File.Exists(CurrentFile)) return null;
        var folder = Path.Combine(_root, Path.GetFileName(File.ReadAllText(CurrentFile)));
        return keys.ToDictionary(key => key, key => File.ReadAllBytes(Path.Combine(folder, key + ".zip")));
    }

    public void Write(IReadOnlyDictionary<string, byte[]> archives)
    {
        var name = Guid.NewGuid().ToString("N");
        var folder = Path.Combine(_root, name);
        try
        {
            Directory.CreateDirectory(folder);
            foreach (var (key, archive) in archives) File.WriteAllBytes(Path.Combine(folder, key + ".zip"), archive);
            Files.Replace(CurrentFile, System.Text.Encoding.UTF8.GetBytes(name));
        }
        catch
        {
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
            throw;
        }
        foreach (var old in Directory.GetDirectories(_root))
            if (Path.GetFileName(old) != name) Directory.Delete(old, recursive: true);
    }
}
