namespace Ostra.Data;

/// <summary>Uploads files to the object storage. Implementations retry automatically, so that callers needn't.</summary>
public interface IBackUpUploader
{
    Task UploadAsync(string sourceFilePath, string objectKey, CancellationToken cancellation);
}
