namespace Shared.Audio;

/// <summary>A name on which sounds can be played, and the mixer groups that play them in turn.</summary>
public sealed class AudioChannelPoolConfig(string channelAlias, List<string> poolChannelNames)
{
    public string ChannelAlias { get; } = channelAlias;
    public List<string> PoolChannelNames { get; } = poolChannelNames;
}
