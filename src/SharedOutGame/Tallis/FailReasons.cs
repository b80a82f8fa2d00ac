namespace SharedOutGame.Tallis;

// The names are written into messages that support knows by sight, so they stay as they are spelled.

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
