namespace Ostra.Data;

public enum BackUpResult
{
    Success = 1,
    /// <summary>No backup is due yet, or one is already running.</summary>
    CannotBackUp = 2,
    FileOperationError = 100,
    FileUploadError = 200,
}
