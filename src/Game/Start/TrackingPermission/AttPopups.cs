namespace ATT;

/// <summary>Explains what the system is about to ask.</summary>
public sealed class AttPopupPrePermission : AttBasePopup
{
    Text titleText = null!, announceText = null!, systemText = null!, disapprovalText = null!, approvalText = null!, acceptText = null!;
    Node? appBase;
    Text? appText;

    public override void Init(AttMasterData attMasterData)
    {
        titleText.Value = attMasterData.PopupPrePermissionTitleText ?? "";
        announceText.Value = attMasterData.PopupPrePermissionAnnounceText ?? "";
        systemText.Value = attMasterData.PopupPrePermissionSystemText ?? "";
        disapprovalText.Value = attMasterData.PopupPrePermissionDisapprovalText ?? "";
        approvalText.Value = attMasterData.PopupPrePermissionApprovalText ?? "";
        acceptText.Value = attMasterData.PopupAcceptText ?? "";
        SetAppLine(appBase, appText, attMasterData.PopupPrePermissionAppText);
    }
}

/// <summary>Tells players who have refused how to change their mind.</summary>
public sealed class AttPopupAlert : AttBasePopup
{
    Text titleText = null!, announceText = null!, acceptText = null!, closeText = null!;
    Node? appBase;
    Text? appText;

    public override void Init(AttMasterData attMasterData)
    {
        titleText.Value = attMasterData.PopupAlertTitleText ?? "";
        announceText.Value = attMasterData.PopupAlertAnnounceText ?? "";
        acceptText.Value = attMasterData.PopupAlertAcceptText ?? "";
        closeText.Value = attMasterData.PopupAlertCloseText ?? "";
        SetAppLine(appBase, appText, attMasterData.PopupAlertAppText);
    }
}

/// <summary>Explains to players who have refused tracking how to allow it in the system's settings.</summary>
public sealed class AttPopupForDenied : AttBasePopup
{
    Text titleText = null!, announceText = null!, acceptText = null!;

    public override void Init(AttMasterData attMasterData)
    {
        titleText.Value = attMasterData.PopupForDeniedTitleText ?? "";
        announceText.Value = attMasterData.PopupForDeniedAnnounceText ?? "";
        acceptText.Value = attMasterData.PopupForDeniedAcceptText ?? "";
    }
}
