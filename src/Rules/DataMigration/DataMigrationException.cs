/*
 * Gives failures of the backend and the object storage one type with a numeric code, from which
 * MigrationErrorContent picks the popup's subtitle. The failure that caused it stays available as
 * the inner exception.
 */
using Amazon.Runtime;
using Kestrune;

namespace Ostra;

/// <summary>Thrown when moving, uploading or restoring the player's data fails.</summary>
public sealed class DataMigrationException(int errorCode, string message, Exception? cause = null) : Exception(message, cause)
{
    public const int
        RequestFailed = 10001, RequestTimedOut = 10002, BackendFailed = 10003,
        NotFound = 25031, WrongUser = 25032, Validation = 25033,
        StorageRefused = 30001, StorageFailed = 30002, ObjectTooSmall = 30004,
        SameDevice = 40001, AlreadyUsed = 40002, OtherPlatform = 40003,
        CallbackFailed = 50001, Expired = 60001, Mismatch = 90001;

    public int ErrorCode { get; } = errorCode;

    /// <summary>
    /// A KestruneException gets its code from its ErrorType. A cancelled request is no
    /// TimeoutException, so it ends up as BackendFailed (10003).
    /// </summary>
    public static DataMigrationException FromBackend(Exception failure) => new(failure switch
    {
        KestruneException refusal => ErrorCodes.CodeOfBackendError(refusal.ErrorType),
        TransportException or HttpRequestException => RequestFailed,
        TimeoutException => RequestTimedOut,
        _ => BackendFailed,
    }, failure.Message, failure);

    /// <summary>
    /// An AmazonServiceException means that the storage answered with an error, such as 404 for a
    /// missing object. Other failures, such as a local file that can't be copied, become
    /// StorageFailed (30002).
    /// </summary>
    public static DataMigrationException FromStorage(Exception failure) =>
        new(failure is AmazonServiceException ? StorageRefused : StorageFailed, failure.Message, failure);
}
