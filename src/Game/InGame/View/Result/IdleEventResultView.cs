using Ostra.Stores;

namespace Ostra.InGame.View;

/// <summary>After a stage of a night ride.</summary>
public sealed class IdleEventResultView : EventResultView
{
    public void Setup(IdleEventResultDto result, InGameTapEffectView tapEffect)
    {
        var ride = IdleEventModel.Instance;
        // Before anything is shown: whoever closes the game now keeps them.
        EventBus.Instance.Publish(new IdleDrivePointGainAction(ride.EventId, result.PointsGained, new(RewardRoute.StageClear)));
        Fill(result, tapEffect, ride.EventMaster?.Name ?? "", IdleEventTexts.GetText($"stage_level_label_{ride.SelectedStageLevel}"), "idle-event-result-view-show-");
    }
}
