namespace Shared.Utility;

/// <summary>Whoever comes while another is served is turned back: a second tap doesn't buy twice.</summary>
public sealed class OneAtATime
{
    bool _isTaken;

    public async Task RunAsync(Func<Task> work)
    {
        if (_isTaken) return;
        _isTaken = true;
        try
        {
            await work();
        }
        finally
        {
            _isTaken = false;
        }
    }
}
