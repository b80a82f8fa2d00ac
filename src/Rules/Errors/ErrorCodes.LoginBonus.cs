using SharedOutGame.LoginBonus;

namespace Ostra;

public static partial class ErrorCodes
{
    /// <summary>Returns the code, followed by the bonus and the day where they are known, so that support finds the row.</summary>
    public static string LoginBonusErrorCode(LoginBonusException failure) => failure switch
    {
        LoginBonusSetupException => "9001",
        LoginBonusReceiveException receive => $"9002_{receive.LoginBonus.LoginBonusId}",
        LoginBonusProgressException progress => $"9003_{progress.LoginBonus.LoginBonusId}",
        LoginBonusRewardNotFoundException missing => $"9004_{missing.LoginBonusId}_{missing.LoginCount}",
        _ => "9000",
    };
}
