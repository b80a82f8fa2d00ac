/*
 * Fetches a source's lists into memory and its bundles into files. Both public methods hand their
 * work to RetryAsync, which adds the pause gate, the time limit and repeated attempts. For a
 * bundle, TransferAsync fills a ".part" file with decoded bytes and returns the hash of all of it;
 * DownloadAsync then moves the file to its final name or deletes it.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Security.Cryptography;

namespace Drovlet;

/// <summary>
/// Downloads the files of one source. If the connection breaks, the first part of a bundle
/// is kept, and only the rest is requested. A bundle is accepted only if its hash is right.
/// </summary>
sealed class Downloader(HttpClient http, IRemoteBundleOrigin source, PauseGate gate)
{
    /// <summary>
    /// BufferSize is 262,144 bytes, the most that is decoded and written between two passes of the
    /// gate.
    /// </summary>
    const int MaxAttempts = 4, BufferSize = 1 << 18;
    /// <summary>The size limit for a manifest or catalogue, in bytes.</summary>
    const int MaxListBytes = 64 << 20;
    static readonly TimeSpan RetryDelay = TimeSpan.FromSeconds(0.5);

    /// <summary>
    /// Only the headers are read at first, so that the size limit applies while the body is being
    /// loaded. A list above the limit fails like a broken connection and is tried again.
    /// </summary>
    public Task<byte[]> FetchAsync(string name, CancellationToken cancellation) => RetryAsync(async token =>
    {
        using var response = await http.GetAsync($"{source.BaseUrl}/{name}", HttpCompletionOption.ResponseHeadersRead, token);
        var content = response.EnsureSuccessStatusCode().Content;
        await content.LoadIntoBufferAsync(MaxListBytes, token);
        return await content.ReadAsByteArrayAsync(token);
    }, cancellation);

    public Task DownloadAsync(BundleFile bundle, string path, CancellationToken cancellation) => RetryAsync(async token =>
    {
        var part = path + ".part";
        try
        {
            var hash = await TransferAsync(bundle, part, token);
            if (hash == bundle.Hash)
            {
                // TransferAsync has closed the part by now, which it opened without sharing.
                // Moving it last means that a file under the final name is complete.
                File.Move(part, path, overwrite: true);
                return true;
            }
            // Without this, the next attempt would find a part of full size, request nothing and
            // fail on the same hash again.
            File.Delete(part);
            throw new InvalidDataException($"bundle {bundle.Hash} arrived damaged");
        }
        catch (IOException error) when (DownloadException.IsDiskFull(error))
        {
            // RetryAsync doesn't catch DownloadException, so a full disk ends the download at once
            // instead of using up the attempts.
            throw DownloadException.DiskFull(part, error);
        }
    }, cancellation);

    async Task<string> TransferAsync(BundleFile bundle, string part, CancellationToken token)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        using var file = new FileStream(part, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, bufferSize: 0);
        // A part longer than the bundle can't be a beginning of it, so it starts again from
        // nothing.
        if (file.Length > bundle.Size) file.SetLength(0);
        var buffer = new byte[BufferSize];
        for (int read; (read = file.Read(buffer)) > 0;) hash.AppendData(buffer, 0, read);   // the part from an earlier attempt

        // A part that already has its full size skips the request and is judged by its hash alone.
        // An empty bundle is still requested.
        if (file.Position < bundle.Size || bundle.Size == 0)
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, $"{source.BaseUrl}/{bundle.Hash}{BundleManifest.FileExtension}");
            // With 300 of 1000 bytes stored, this asks for "bytes=300-", and the answer must have
            // status 206.
            if (file.Position > 0) request.Headers.Range = new RangeHeaderValue(file.Position, null);
            using var response = await http.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, token);
            response.EnsureSuccessStatusCode();
            if (file.Position > 0 && response.StatusCode != HttpStatusCode.PartialContent)
            {
                // Any other success status may carry the whole file, which would be appended to
                // the part. Emptying it lets the next attempt go without a range.
                file.SetLength(0);
                throw new IOException("the server can't continue a download");
            }
            var scrambler = source.CreateScrambler();
            await using var content = await response.Content.ReadAsStreamAsync(token);
            for (int read; (read = await content.ReadAsync(buffer, token)) > 0;)
            {
                if (file.Position + read > bundle.Size)
                {
                    file.SetLength(0);
                    throw new InvalidDataException($"bundle {bundle.Hash} is larger than the manifest says");
                }
                // The position in the whole bundle is passed, not that in this response, so
                // decoding also fits after a resumed start. File and hash both receive decoded
                // bytes.
                scrambler.Decode(buffer, 0, read, file.Position);
                hash.AppendData(buffer, 0, read);
                file.Write(buffer, 0, read);
                await gate.PassAsync(token);
            }
            // The part stays on disk, so the next attempt continues from its end.
            if (file.Length < bundle.Size) throw new IOException("the connection broke");
        }
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }

    async Task<T> RetryAsync<T>(Func<CancellationToken, Task<T>> attempt, CancellationToken cancellation)
    {
        for (var number = 1; ; number++)
        {
            // Waiting here comes before the time limit is set, so it doesn't shorten the attempt.
            // Each attempt gets the full DownloadTimeout.
            await gate.PassAsync(cancellation);
            using var limited = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
            limited.CancelAfter(TimeSpan.FromSeconds(source.DownloadTimeout));
            try
            {
                return await attempt(limited.Token);
            }
            catch (Exception failure) when (failure is HttpRequestException or IOException or InvalidDataException
                or OperationCanceledException)
            {
                // A timeout and the caller's cancellation raise the same exception type. Only the
                // caller's leaves here; a timeout counts as a failed attempt.
                cancellation.ThrowIfCancellationRequested();
                if (number == MaxAttempts) throw new DownloadException($"{source.SourceName} can't be downloaded: {failure.Message}", failure);
                // The waits are 0, 0.5 and 1 second after the first three failures; the fourth
                // throws above.
                await Task.Delay(RetryDelay * (number - 1), cancellation);
            }
        }
    }
}
