namespace Ostra.Stores;

/// <summary>A question to support: a mail that can name the player's data, which went ahead.</summary>
public static class SupportInquiry
{
    /// <summary>Without its data, if that can't be sent, the mail is started all the same.</summary>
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
