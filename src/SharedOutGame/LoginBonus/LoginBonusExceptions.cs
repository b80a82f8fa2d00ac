namespace SharedOutGame.LoginBonus;

/// <summary>A step of the login bonus failed. Its type tells players and support which one.</summary>
public abstract class LoginBonusException(string? message, Exception? inner) : Exception(message ?? inner?.Message, inner);

public sealed class LoginBonusSetupException(Exception inner, LoginBonusContext context, Type recordType) : LoginBonusException(null, inner)
{
    public LoginBonusContext Context { get; } = context;
    public Type RecordType { get; } = recordType;
}

public sealed class LoginBonusReceiveException(LoginBonusInfo loginBonus, Exception inner) : LoginBonusException(null, inner)
{
    public LoginBonusInfo LoginBonus { get; } = loginBonus;
}

public sealed class LoginBonusProgressException(LoginBonusInfo loginBonus, Exception inner) : LoginBonusException(null, inner)
{
    public LoginBonusInfo LoginBonus { get; } = loginBonus;
}

public sealed class LoginBonusRewardNotFoundException(int loginBonusId, int loginCount)
    : LoginBonusException($"LoginBonusRewardEntity is not found. LoginBonusId:{loginBonusId} LoginCount:{loginCount}", null)
{
    public int LoginBonusId { get; } = loginBonusId;
    public int LoginCount { get; } = loginCount;
}
