namespace Ostra;

/// <summary>A popup is opened by its class. Only where a class has several templates, this says which of them is meant.</summary>
public static class PopupPaths
{
    const string Root = "Prefab/Popup/";

    /// <summary>A CommonPopup that shows nothing, and lets nothing below it be touched.</summary>
    public const string TransparentPopup = Root + "TransparentPopup";

    /// <summary>A CommonPopup in the look of the passes.</summary>
    public const string PlayerPassPopup = Root + "PlayerPassPopup";

    /// <summary>CharaConditionalOperatorPopup in lists, and in the hideout, where couriers have other properties.</summary>
    public const string InventoryCharaOperatePopup = Root + "InventoryCharaOperatePopup",
        HideoutEditorViewCharaOperatePopup = Root + "HideoutEditorViewCharaOperatePopup";

    /// <summary>GoldPassAppealPopup for either pass.</summary>
    public const string GoldPassAppealPopup = Root + "GoldPass/GoldPassAppealPopup",
        PlatinumPassAppealPopup = Root + "VipPass/PlatinumPassAppealPopup";
}
