namespace Ostra.InGame.View;

/// <summary>The result of a stage in an idle event.</summary>
public sealed class IdleEventResultView : EventResultView
{
    public void Setup(IdleEventResultDto result, InGameTapEffectView tapEffect)
    {
        var stage = Session.Setup.Key;
        Fill(result, tapEffect, IdleEventAPI.GetEvent(stage.EventId)?.Name ?? "", StageKind.Of(stage.Type).BossLevel(stage).Label,
            "idle-event-result-view-show-");
    }
}
