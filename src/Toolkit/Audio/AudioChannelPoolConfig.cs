namespace Shared.Audio;

/// <summary>An alias for several mixer groups, which play the sounds for this alias in turn.</summary>
public sealed class AudioChannelPoolConfig(string channelAlias, List<string> poolChannelNames)
{
    public string ChannelAlias { get; } = channelAlias;
    public List<string> PoolChannelNames { get; } = poolChannelNames;
}
