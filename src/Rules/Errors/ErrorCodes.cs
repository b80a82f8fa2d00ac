using Amazon.Runtime;
using Kestrune;
using ErrorType = Kestrune.ErrorType;

namespace Ostra;

/// <summary>The numbers by which support knows a failure.</summary>
public static partial class ErrorCodes
{
    const int Connection = 1101, TimeOut = 1102, Other = 1103, Storage = 1201;

    /// <summary>Errors of older backends, which support still knows.</summary>
    const ErrorType OldSpendError = (ErrorType)5021, OldReceiveError = (ErrorType)5024;

    public static int CodeOf(Exception? failure) => failure switch
    {
        TransportException or HttpRequestException => Connection,
        TimeoutException => TimeOut,
        BackendErrorException refusal => refusal.ErrorCode,
        KestruneException refusal => CodeOfBackendError(refusal.ErrorType),
        AmazonServiceException => Storage,
        _ => Other,
    };

    /// <summary>Converts a backend error to its code. Errors without a code count as unknown, as the player must get a popup in any case.</summary>
    public static int CodeOfBackendError(ErrorType type) => type switch
    {
        >= ErrorType.RankingCommonError and <= ErrorType.RankingInvalidatedPageIndexError => (int)type + 5100,
        OldSpendError or OldReceiveError => (int)type + 20000,
        >= ErrorType.UnknownError and <= ErrorType.MasterValidationError when Enum.IsDefined(type) => (int)type + 20000,
        _ => CodeOfBackendError(ErrorType.UnknownError),
    };
}
