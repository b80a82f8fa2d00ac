namespace ATT;

/// <summary>The texts of the popups. Some imitate the system's own prompt, so that players know what to expect.</summary>
public sealed record AttMasterData
{
    public string? PopupPrePermissionTitleText { get; set; } = "【お願い】広告の最適化について";
    public string? PopupPrePermissionAnnounceText { get; set; } =
        "このあとに表示されるポップアップで広告最適化（追跡）を許可すると、あなたに合った広告が配信されるようになります。\n\n本アプリは皆さまからの広告収益によって運営を行っています。広告の最適化（追跡）の許可にご協力頂けますと幸いです。";
    public string? PopupPrePermissionSystemText { get; set; } = "”Fernquill”が他社が所有するAppやWebサイトを横断してあなたを追跡する許可を求めています。";
    public string? PopupPrePermissionDisapprovalText { get; set; } = "Appにトラッキングしないように要求";
    public string? PopupPrePermissionApprovalText { get; set; } = "トラッキングを許可";
    public string? PopupPrePermissionAppText { get; set; } = "";
    public string? PopupAcceptText { get; set; } = "OK";
    public string? PopupAlertTitleText { get; set; } = "";
    public string? PopupAlertAnnounceText { get; set; } = "";
    public string? PopupAlertAppText { get; set; } = "";
    public string? PopupAlertAcceptText { get; set; } = "";
    public string? PopupAlertCloseText { get; set; } = "";
    public string? PopupForDeniedTitleText { get; set; } = "";
    public string? PopupForDeniedAnnounceText { get; set; } = "";
    public string? PopupForDeniedAcceptText { get; set; } = "";
}
