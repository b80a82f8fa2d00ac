using Ostra.InGame.Define.Parameter;

namespace Ostra.Stores;

public sealed record SelectTrainingStageAction(TrainingStageDetailDTO Stage);
public sealed record ShowTrainingStageDetailAction(TrainingStageDetailDTO Stage);

/// <summary>The player has paid for another challenge, or watched a video for it.</summary>
public sealed record RecoverTrainingChallengeAction(ChallengeRecoveryMethod Kind, TrainingStageDetailDTO? Stage);

/// <param name="StageDetailInfo">Passed on to StartRequested if the team meets the conditions.</param>
public sealed record CheckTrainingStageLimitAction(TrainingStageDetailDTO Stage, StageDetailHeaderDto StageDetailInfo);
public sealed record StartTrainingStageAction(int StageId);
public sealed record RecheckTrainingChallengeAction;
public sealed record ShowTrainingSkillDetailAction(IEnemyParameter Source);
public sealed record ClearTrainingSelectionAction;

/// <summary>Counts challenges that were skipped instead of played.</summary>
public sealed record AddTrainingChallengeCountAction(int Count);

/// <param name="Refresh">Whether the lists are open and have to be updated.</param>
public sealed record ApplyVipPassStateAction(VipPassStatusDto VipState, bool Refresh);
