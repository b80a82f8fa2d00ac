using Ostra.InGame.Define.Parameter;

namespace Ostra.Stores;

public sealed record SelectTrainingStageAction(TrainingStageDetailDTO Stage);
public sealed record ShowTrainingStageDetailAction(TrainingStageDetailDTO Stage);

/// <summary>Another challenge was paid for, or a film watched for it.</summary>
public sealed record RecoverTrainingChallengeAction(ChallengeRecoveryMethod Kind, TrainingStageDetailDTO? Stage);

/// <param name="StageDetailInfo">Given back when the team may go.</param>
public sealed record CheckTrainingStageLimitAction(TrainingStageDetailDTO Stage, StageDetailHeaderDto StageDetailInfo);
public sealed record StartTrainingStageAction(int StageId);
public sealed record RecheckTrainingChallengeAction;
public sealed record ShowTrainingSkillDetailAction(IEnemyParameter Source);
public sealed record ClearTrainingSelectionAction;

/// <summary>Challenges that were skipped instead of played.</summary>
public sealed record AddTrainingChallengeCountAction(int Count);

/// <param name="Refresh">The lists are open and show it.</param>
public sealed record ApplyVipPassStateAction(VipPassStatusDto VipState, bool Refresh);
