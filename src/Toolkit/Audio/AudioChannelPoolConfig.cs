namespace Shared.Audio;

/// <summary>A name that callers play on, and the groups that take turns for it.</summary>
public sealed class AudioChannelPoolConfig(string channelAlias, List<string> poolChannelNames)
{
    public string ChannelAlias { get; } = channelAlias;
    public List<string> PoolChannelNames { get; } = poolChannelNames;
}
