using LocalBackend;

namespace LocalBackendTests;

public sealed class BackendHandlerTests : BackendTest
{
    [Fact]
    public async Task The_backend_works_once_a_full_disk_has_room_without_a_restart()
    {
        var folder = Directory.CreateDirectory(Path.Combine(Settings.DataFolder, "full")).FullName;
        var state = Path.Combine(folder, "backend.state");
        File.CreateSymbolicLink(state, "/dev/full");
        var handler = new BackendHandler(() => new Backend(Settings with { DataFolder = folder }));
        using var http = new HttpClient(handler);
        await Assert.ThrowsAnyAsync<IOException>(() => http.GetAsync("http://backend/api/kapwe"));

        File.Delete(state);
        (await http.GetAsync("http://backend/api/kapwe")).EnsureSuccessStatusCode();
        handler.End();
    }

    [Fact]
    public async Task A_request_to_a_backend_that_hangs_times_out()
    {
        var handler = new BackendHandler(() =>
        {
            Thread.Sleep(2000);
            return Backend;
        });
        using var http = new HttpClient(handler) { Timeout = TimeSpan.FromSeconds(.1) };
        await Assert.ThrowsAsync<TaskCanceledException>(() => http.GetAsync("http://backend/api/kapwe"));
    }
}
