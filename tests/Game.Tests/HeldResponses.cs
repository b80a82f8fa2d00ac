namespace Ostra.Tests;

/// <summary>Holds back the responses to one operation until they are released.</summary>
public sealed class HeldResponses(HttpMessageHandler line) : DelegatingHandler(line)
{
    TaskCompletionSource _release = new();
    string _path = "-";
    bool _isOnlyNext;

    public bool IsAsked { get; private set; }

    /// <summary>Whether the backend has answered, and the answer is being held back from the game.</summary>
    public bool HasAnswer { get; private set; }

    public int Logins { get; private set; }

    /// <param name="isOnlyNext">Whether to keep only the next answer, and let later ones pass.</param>
    public void Hold(string path, bool isOnlyNext = false) => (_path, _isOnlyNext, IsAsked, HasAnswer, _release) =
        (path, isOnlyNext, false, false, new(TaskCreationOptions.RunContinuationsAsynchronously));

    public void Release() => _release.SetResult();

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        if (request.RequestUri!.AbsolutePath.EndsWith("/api/lgn", StringComparison.Ordinal)) Logins++;
        // Read both before the request: Hold may be called again before the answer comes.
        var isHeld = request.RequestUri!.AbsolutePath.EndsWith(_path, StringComparison.Ordinal);
        var release = _release;
        IsAsked |= isHeld;
        if (isHeld && _isOnlyNext) _path = "-";
        var answer = await base.SendAsync(request, cancellationToken);
        if (!isHeld) return answer;
        HasAnswer |= release == _release;
        await release.Task;
        return answer;
    }
}
