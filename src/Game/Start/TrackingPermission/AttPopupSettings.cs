using ATT;

namespace Ostra;

/// <summary>Whether and with what words the game asks.</summary>
public static class AttPopupSettings
{
    /// <summary>Only systems with a prompt of their own want the question.</summary>
    public static bool IsAttPopupEnabled => false;

    public static AttMasterData CreateAttMasterData() => new()
    {
        PopupPrePermissionTitleText = CommonTexts.GetText("att_popup_prepermission_title"),
        PopupPrePermissionAnnounceText = CommonTexts.GetText("att_popup_prepermission_announce"),
        PopupPrePermissionSystemText = CommonTexts.GetText("att_popup_prepermission_system"),
        PopupPrePermissionDisapprovalText = CommonTexts.GetText("att_popup_prepermission_disapproval"),
        PopupPrePermissionApprovalText = CommonTexts.GetText("att_popup_prepermission_approval"),
        PopupAcceptText = CommonTexts.GetText("att_popup_accept"),
    };
}
