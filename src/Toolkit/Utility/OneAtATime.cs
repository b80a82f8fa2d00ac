namespace Shared.Utility;

/// <summary>Ignores calls while another one is running, so that a second tap doesn't buy twice.</summary>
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
