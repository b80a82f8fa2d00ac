using System.Text;

namespace Engine;

/// <summary>
/// The groups that sounds are played on, as a tree of volumes. In its file each line is a name, indented below its parent.
/// </summary>
public sealed class Mixer
{
    readonly List<MixerGroup> _groups = [];

    /// <summary>All groups in the order of the file, parents before children.</summary>
    public IReadOnlyList<MixerGroup> Groups => _groups;

    public MixerGroup? Find(string group) => _groups.Find(g => g.Name == group);

    public void SetVolume(string group, float decibels)
    {
        if (Find(group) is { } found) found.Decibels = decibels;
        else Log.Once(LogKind.Warning, $"the mixer has no group \"{group}\"");
    }

    /// <summary>Returns the volume in decibels. A missing group is silent.</summary>
    public float GetVolume(string group) => Find(group)?.Decibels ?? MixerGroup.Silence;

    public static Mixer Parse(string text)
    {
        var mixer = new Mixer();
        var above = new Stack<(int Indent, MixerGroup Group)>();
        foreach (var line in text.Split('\n'))
        {
            var name = line.Trim();
            if (name.Length == 0 || name[0] == '#') continue;
            var indent = line.Length - line.TrimStart().Length;
            while (above.TryPeek(out var top) && top.Indent >= indent) above.Pop();
            var group = new MixerGroup(name, above.TryPeek(out var parent) ? parent.Group : null);
            mixer._groups.Add(group);
            above.Push((indent, group));
        }
        return mixer;
    }

    internal static Mixer Read(byte[] data) => Parse(Encoding.UTF8.GetString(data));
}
