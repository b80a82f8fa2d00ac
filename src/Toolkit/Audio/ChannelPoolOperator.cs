namespace Shared.Audio;

/// <summary>Hands out a pool's groups in turn, whether they are still playing or not.</summary>
public sealed class ChannelPoolOperator(AudioChannelPoolConfig config)
{
    readonly Queue<int> _requestQueue = new(Enumerable.Range(0, config.PoolChannelNames.Count));

    public AudioChannelPoolConfig Config => config;

    public bool SameAlias(string alias) => config.ChannelAlias == alias;

    public string GetOperatableChannelName()
    {
        // A pool without groups plays on the group that it is named after.
        if (!_requestQueue.TryDequeue(out var index)) return config.ChannelAlias;
        _requestQueue.Enqueue(index);
        return config.PoolChannelNames[index];
    }
}
