namespace SharedOutGame.Tallis;

// Don't correct the spelling: the names are a part of error messages that support knows by sight.

public enum ServerTimeApiFailReason
{
    FalPostText = 1,
    FailParseResponse,
}

public enum ReceiveServerTimeFailReason
{
    FalFetchNTP = 1,
    FailReceiveServerTime,
}

public enum UpdateInAppDateFailReason
{
    FalFetchNTP = 1,
    FailReceiveServerTime,
    FailUpdateNextDateUpdateAt,
    FailGetNextDateUpdateAt,
    FailGetNow,
    FailDateUpdateAtt,
}

public enum ValidateInterruptionApplicationFailReason
{
    FalFetchNTP = 1,
    FailReceiveServerTime,
    FailGetApplicationVersion,
    FailGetNeedUpdateVersion,
    FailGetNextDateUpdateAt,
    FailGetNow,
}
