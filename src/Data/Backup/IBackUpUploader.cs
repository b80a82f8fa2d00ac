namespace Ostra.Data;

/// <summary>The object storage that backups go to. It tries again by itself where that can help.</summary>
public interface IBackUpUploader
{
    Task UploadAsync(string sourceFilePath, string objectKey, CancellationToken cancellation);
}
