using Ostra.Stores;

namespace Ostra.OutGame.Stage;

/// <summary>A battle in the idle event.</summary>
public sealed class IdleStageDetailPopup : LevelStageDetailPopup
{
    /// <summary>Asks before the player challenges a boss, and names its level.</summary>
    protected override async Task<bool> IsSureAsync()
    {
        if (Stage.Level == 0) return true;
        var isSure = false;
        var level = IdleEventTexts.GetText($"stage_level_label_{Stage.Level}");
        var question = IdleEventTexts.Format("stage_level_confirm_popup_description", level);
        await Notices.Ask(PopupTexts.Confirm, question, () => isSure = true).OnClose.FirstAsync(Node.Life);
        return isSure;
    }

    /// <summary>Returns to the main screen of the idle event, where the ride continues.</summary>
    protected override void OnSkipped()
    {
        Hide();
        EventBus.Instance.Publish(new IdleEventTopReturnAction());
    }
}
