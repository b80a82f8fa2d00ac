using System.Text;

namespace Engine.Tests;

/// <summary>Templates, recipes and other texts that a test writes down itself, by their paths.</summary>
sealed class TextAssetSource : Dictionary<string, string>, IAssetSource
{
    public byte[]? Read(string path) => TryGetValue(path, out var text) ? Encoding.UTF8.GetBytes(text) : null;
    public IEnumerable<string> Below(string folder) => Keys.Where(path => path.StartsWith(folder + "/", StringComparison.Ordinal)).Order();
}
