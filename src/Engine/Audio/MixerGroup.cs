namespace Engine;

/// <summary>A volume that applies to all channels of this group, and to the groups below it.</summary>
public sealed class MixerGroup
{
    /// <summary>At this volume and below nothing is heard.</summary>
    public const float Silence = -80;

    readonly List<MixerGroup> _children = [];
    float _decibels;

    internal MixerGroup(string name, MixerGroup? parent)
    {
        Name = name;
        Parent = parent;
        parent?._children.Add(this);
        UpdateGain();
    }

    public string Name { get; }
    public MixerGroup? Parent { get; }

    public float Decibels
    {
        get => _decibels;
        set
        {
            _decibels = value;
            UpdateGain();
        }
    }

    /// <summary>The factor by which samples are multiplied, including that of the groups above. Read by the sound device's thread.</summary>
    internal float Gain { get; private set; }

    void UpdateGain()
    {
        var gain = _decibels <= Silence ? 0 : MathF.Pow(10, _decibels / 20);
        Gain = gain * (Parent?.Gain ?? 1);
        foreach (var child in _children) child.UpdateGain();
    }
}
