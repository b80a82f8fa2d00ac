namespace Ostra.Tests;

/// <summary>Keeps the answers to one operation until they are released.</summary>
public sealed class HeldLine(HttpMessageHandler line) : DelegatingHandler(line)
{
    TaskCompletionSource _release = new();
    string _path = "-";

    public bool IsAsked { get; private set; }
    public int Logins { get; private set; }

    public void Hold(string path) => (_path, IsAsked, _release) = (path, false, new(TaskCreationOptions.RunContinuationsAsynchronously));
    public void Release() => _release.SetResult();

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        if (request.RequestUri!.AbsolutePath.EndsWith("/api/lgn", StringComparison.Ordinal)) Logins++;
        var answer = await base.SendAsync(request, cancellationToken);
        if (!request.RequestUri!.AbsolutePath.EndsWith(_path, StringComparison.Ordinal)) return answer;
        IsAsked = true;
        await _release.Task;
        return answer;
    }
}
