using ATT;

namespace Ostra;

/// <summary>Whether the game asks for permission to track the player, and the texts for it.</summary>
public static class AttPopupSettings
{
    /// <summary>Always false, as desktops have no system prompt that would have to be explained.</summary>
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
