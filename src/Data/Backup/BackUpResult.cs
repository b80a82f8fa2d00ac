namespace Ostra.Data;

public enum BackUpResult
{
    Success = 1,
    /// <summary>Not due yet, or one is under way.</summary>
    CannotBackUp = 2,
    FileOperationError = 100,
    FileUploadError = 200,
}
