using Shared.Utility;
using ZQ.AWS;

namespace Ostra;

/// <summary>Uploads files to the game's bucket in the object storage.</summary>
public sealed class CloudUploader : IBackUpUploader
{
    public Task UploadAsync(string sourceFilePath, string objectKey, CancellationToken cancellation) =>
        AwsClient.PutObjectAsync(Deployment.Get("storage.bucket"), sourceFilePath, objectKey, cancellation);
}
