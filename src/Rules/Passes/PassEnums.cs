namespace Ostra;

public enum GamePassType { None = 0, UserLevelPass = 1, CharaTrainingPass = 2, StageClearPass = 3 }

public enum VipPassType { Undefined = 0, Gold = 1, Platinum = 2 }

public enum PassRewardState { None = 0, Lock = 1, Receivable = 2, Received = 3 }

/// <summary>The two tracks of rewards that a pass can have: one for everybody, and one that is bought. Master data uses these numbers.</summary>
public static class PassTrack
{
    public const int Free = 1, Premium = 2;
}
