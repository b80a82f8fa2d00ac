namespace Ostra.InGame.View;

/// <summary>After a stage of a night ride.</summary>
public sealed class IdleEventResultView : EventResultView
{
    public void Setup(IdleEventResultDto result, InGameTapEffectView tapEffect)
    {
        var stage = Session.Setup.Key;
        Fill(result, tapEffect, IdleEventAPI.GetEvent(stage.EventId)?.Name ?? "", StageKind.Of(stage.Type).BossLevel(stage).Label,
            "idle-event-result-view-show-");
    }
}
