namespace Ostra;

/// <summary>The parts of the layout document that later versions have added or changed.</summary>
[Flags]
enum LayoutParts
{
    None = 0,
    Header = 1,
    Pose = 2,
    EncodedSkinTag = 4,
    /// <summary>Actions of an unknown type are treated as actions on furniture.</summary>
    CheckedActionType = 8,
    AnotherCostumes = 16,
    PairTag = 32,

    Second = Header | Pose | EncodedSkinTag | CheckedActionType,
    Third = Second | AnotherCostumes,
    Fourth = Third | PairTag,
}

/// <summary>Writes and reads hideouts in one version of their document.</summary>
public abstract class LayoutSerializer
{
    readonly LayoutParts _parts;

    private protected LayoutSerializer(string version, LayoutParts parts) => (Version, _parts) = (version, parts);

    public string Version { get; }
    public string Serialize(HideoutLayoutDocument layout) => new LayoutWriter(Version, _parts).Write(layout);
    public HideoutLayoutDocument Deserialize(string json) => new LayoutReader(json, _parts).Read();
}

public sealed class LayoutSerializerV1() : LayoutSerializer("1.0.0", LayoutParts.None);
public sealed class LayoutSerializerV2() : LayoutSerializer("2.0.0", LayoutParts.Second);
public sealed class LayoutSerializerV3() : LayoutSerializer("3.0.0", LayoutParts.Third);
public sealed class LayoutSerializerV4() : LayoutSerializer("4.0.0", LayoutParts.Fourth);
