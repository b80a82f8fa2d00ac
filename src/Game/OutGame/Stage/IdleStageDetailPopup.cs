using Ostra.Stores;

namespace Ostra.OutGame.Stage;

/// <summary>A battle on the way of a night ride.</summary>
public sealed class IdleStageDetailPopup : LevelStageDetailPopup
{
    /// <summary>A boss bites, the more the higher its level.</summary>
    protected override async Task<bool> IsSureAsync()
    {
        if (Stage.Level == 0) return true;
        var isSure = false;
        await Notices.Ask(PopupTexts.Confirm,
            IdleEventTexts.Format("stage_level_confirm_popup_description", IdleEventTexts.GetText($"stage_level_label_{Stage.Level}")),
            () => isSure = true).OnClose.FirstAsync(Node.Life);
        return isSure;
    }

    /// <summary>The road is open again.</summary>
    protected override void OnSkipped()
    {
        Hide();
        EventBus.Instance.Publish(new IdleEventTopReturnAction());
    }
}
