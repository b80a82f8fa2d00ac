/*
 * Hosts a backend on a temporary folder and sets up the client with a handler that passes requests
 * to that backend in this process. The object is also the client's logger, and drops the messages
 * so that they don't disturb the figures.
 */
using Kestrune;
using LocalBackend;

namespace Bench;

/// <summary>A backend with a temporary folder, and a client that talks to it.</summary>
internal sealed class BackendBench : IDisposable, IKestruneLogger
{
    readonly string _folder = Directory.CreateTempSubdirectory("bench-backend-").FullName;

    public BackendBench() => Backend = new Backend(new BackendSettings { DataFolder = _folder });

    public Backend Backend { get; }

    public Task<RegisterUserResponse> JoinAsync() => KestruneClient.Setup(
        new(0, 0, "http://backend", TimeSpan.FromSeconds(30), this, 16, new BackendSettings { DataFolder = _folder }.ServerKey, 2)
        {
            Handler = new BackendHandler(Backend),
        }, null, null);

    public void Dispose()
    {
        // The backend goes first, as its data lies in the folder that is deleted next.
        Backend.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    public void Log(string text)
    {
    }

    public void Warning(string text)
    {
    }

    public void Error(string text)
    {
    }
}
