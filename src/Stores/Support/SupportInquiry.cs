namespace Ostra.Stores;

/// <summary>Sends a question to support: a mail that can refer to the player's data, which is uploaded first.</summary>
public static class SupportInquiry
{
    /// <summary>Opens the mail even if the data can't be uploaded.</summary>
    public static async Task SendAsync(InquiryKind kind, bool attachData, CancellationToken cancellation)
    {
        var id = attachData ? RandomCodes.RandomCode(AppConstants.InquiryCodeLength) : "";
        if (attachData) await UploadAsync(id, cancellation);
        ContactMailBuilder.ComposeMail(kind, id);
    }

    public static Task UploadStatusLogAsync(string id, CancellationToken cancellation) =>
        new DatabaseStatusLog().UploadAsync(new CloudUploader(), CloudStoragePaths.SupportFolder, id, cancellation);

    static async Task UploadAsync(string id, CancellationToken cancellation)
    {
        try
        {
            await DataMigrationService.UploadSupportDataAsync(new(id), cancellation);
            await UploadStatusLogAsync(id, cancellation);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            var code = failure is DataMigrationException known ? known.ErrorCode : ErrorCodes.CodeOf(failure);
            await ErrorPopupUtility.ShowPopupAsync(
                ErrorPopupTexts.DefaultErrorTitle, ErrorPopupTexts.DefaultErrorDescription(code), ErrorPopupTexts.OkLabel);
        }
    }
}
