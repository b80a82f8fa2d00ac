/*
 * Carries the status and code that StorageService.AnswerAsync turns into an XML error.
 */
namespace LocalBackend;

public sealed class StorageException(int status, string code, string message) : Exception(message)
{
    public int Status { get; } = status;
    public string Code { get; } = code;
}
