using Shared.Utility;
using ZQ.AWS;

namespace Ostra;

/// <summary>Brings files to the game's own place in the object storage.</summary>
public sealed class CloudUploader : IBackUpUploader
{
    public Task UploadAsync(string sourceFilePath, string objectKey, CancellationToken cancellation) =>
        AwsClient.PutObjectAsync(Deployment.Get("storage.bucket"), sourceFilePath, objectKey, cancellation);
}
