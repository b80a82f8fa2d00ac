using Ostra.InGame.Define.Parameter;
using Shared.Utility;

namespace Ostra.Stores;

public sealed record SelectSpecialEntryAction(SpecialStageDetailDTO Entry);

/// <summary>The player has watched a story to its end.</summary>
public sealed record PlaySpecialStoryAction(SpecialStageDetailDTO Entry) : IAsyncAction;
public sealed record SelectSpecialSeriesAction(int SeriesId);
public sealed record ClearSpecialSelectionAction;

/// <param name="StageDetailInfo">Passed on to StageLimitAccepted if the team meets the conditions.</param>
public sealed record CheckSpecialStageLimitAction(SpecialStageDetailDTO Entry, StageDetailHeaderDto StageDetailInfo);
public sealed record ShowSpecialEnemyAction(IEnemyParameter Enemy);
