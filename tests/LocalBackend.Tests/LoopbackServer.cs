using System.Net;
using System.Net.Sockets;

using LocalBackend;

namespace LocalBackendTests;

/// <summary>Offers the backend on a port of this machine, as a server would.</summary>
public sealed class LoopbackServer : IDisposable
{
    readonly Backend _backend;
    readonly HttpListener _listener;

    /// <param name="port">0 takes any free one.</param>
    public LoopbackServer(Backend backend, int port = 0)
    {
        _backend = backend;
        (_listener, Address) = Listen(port);
        // Runs unawaited until Dispose. Both fields must be set before, because the loop reads the
        // listener at once.
        _ = AcceptAsync();
    }

    /// <summary>The address without a slash at the end, as the clients expect it.</summary>
    public string Address { get; }

    public void Dispose() => _listener.Close();

    /// <summary>
    /// A given port gets one try, and its failure goes to the caller. With port 0 each try picks a
    /// new port, and the tenth failure is thrown.
    /// </summary>
    static (HttpListener, string) Listen(int port)
    {
        for (var attempt = 1; ; attempt++)
        {
            var address = $"http://127.0.0.1:{(port == 0 ? FreePort() : port)}";
            var listener = new HttpListener { Prefixes = { address + "/" } };
            try
            {
                listener.Start();
                return (listener, address);
            }
            catch (HttpListenerException) when (port == 0 && attempt < 10)
            {
                // Somebody else took the port in between.
            }
        }
    }

    /// <summary>
    /// Binding to port 0 lets the system choose. The probe gives the port up on return, so another
    /// program can take it before the HttpListener does, hence the retries in Listen.
    /// </summary>
    static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    async Task AcceptAsync()
    {
        while (_listener.IsListening)
        {
            try
            {
                var context = await _listener.GetContextAsync();
                // Not awaited, so a slow answer doesn't hold up the next request.
                _ = Task.Run(() => AnswerAsync(context));
            }
            catch (Exception failure) when (failure is HttpListenerException or ObjectDisposedException)
            {
                return;   // closed
            }
        }
    }

    async Task AnswerAsync(HttpListenerContext context)
    {
        var isBegun = false;
        try
        {
            using var request = ToMessage(context.Request);
            using var response = await _backend.AnswerAsync(request);
            context.Response.StatusCode = (int)response.StatusCode;
            foreach (var (name, values) in response.Headers.Concat(response.Content.Headers))
            {
                // The length is set through ContentLength64 below, since HttpListener refuses it
                // as a plain header.
                if (name != "Content-Length") context.Response.AddHeader(name, string.Join(", ", values));
            }
            if (response.Content.Headers.ContentLength is { } length) context.Response.ContentLength64 = length;
            // From here on the headers may already be on their way, so a failure can only cut the
            // connection and no longer become a 500.
            isBegun = true;
            if (request.Method != HttpMethod.Head) await response.Content.CopyToAsync(context.Response.OutputStream);
            context.Response.Close();
        }
        catch (Exception) when (isBegun)
        {
            context.Response.Abort();   // the client went away, or must not take half an answer for a whole one
        }
        catch (Exception)
        {
            Fail(context.Response);
        }
    }

    static void Fail(HttpListenerResponse response)
    {
        try
        {
            // Headers copied before the failure would describe a body that isn't sent.
            response.Headers.Clear();
            response.StatusCode = (int)HttpStatusCode.InternalServerError;
            response.ContentLength64 = 0;
            response.Close();
        }
        catch (Exception)
        {
            response.Abort();   // the client has disconnected
        }
    }

    static HttpRequestMessage ToMessage(HttpListenerRequest request)
    {
        // The raw target keeps escaped slashes in object keys as they came.
        var message = new HttpRequestMessage(new HttpMethod(request.HttpMethod), new Uri($"http://{request.UserHostName}{request.RawUrl}"))
        {
            Content = request.HasEntityBody ? new StreamContent(request.InputStream) : null,
        };
        foreach (var name in request.Headers.AllKeys.OfType<string>())
        {
            // The message's own headers refuse content headers such as Content-Type, which then go
            // to the content. Without a body they are dropped.
            if (!message.Headers.TryAddWithoutValidation(name, request.Headers[name]))
                message.Content?.Headers.TryAddWithoutValidation(name, request.Headers[name]);
        }
        return message;
    }
}
