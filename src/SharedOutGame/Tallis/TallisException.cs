namespace SharedOutGame.Tallis;

/// <summary>A failure of the session gate, with the adapter that was in use.</summary>
public class TallisException(string message, Exception? inner, ITallisAdapter adapter)
    : Exception($"{message}\n adapter:{adapter}", inner)
{
    public ITallisAdapter Adapter { get; } = adapter;
}

/// <summary>A failure with a reason, whose number is a part of the error code that players see.</summary>
public abstract class TallisException<TReason>(string message, Exception? inner, ITallisAdapter adapter, TReason reason)
    : TallisException(message, inner, adapter)
    where TReason : struct, Enum
{
    public TReason Reason { get; } = reason;
    public override string Message => $"{base.Message}\n reason:{Reason} \n adapter:{Adapter}";
}

public sealed class ServerTimeApiException(string message, Exception? inner, ITallisAdapter adapter, ServerTimeApiFailReason reason)
    : TallisException(message, inner, adapter)
{
    public ServerTimeApiFailReason Reason { get; } = reason;
}

public sealed class ReceiveServerTimeException(string message, Exception? inner, ITallisAdapter adapter, ReceiveServerTimeFailReason reason)
    : TallisException<ReceiveServerTimeFailReason>(message, inner, adapter, reason);

public sealed class UpdateInAppDateException(string message, Exception? inner, ITallisAdapter adapter, UpdateInAppDateFailReason reason)
    : TallisException<UpdateInAppDateFailReason>(message, inner, adapter, reason);

public sealed class ValidateInterruptionApplicationException(
    string message, Exception? inner, ITallisAdapter adapter, ValidateInterruptionApplicationFailReason reason)
    : TallisException<ValidateInterruptionApplicationFailReason>(message, inner, adapter, reason);
