namespace Ostra;

/// <summary>Popups are opened by their class. These paths are only for classes that have several templates.</summary>
public static class PopupPaths
{
    const string Root = "Prefab/Popup/";

    /// <summary>An invisible CommonPopup that blocks taps on everything below it.</summary>
    public const string TransparentPopup = Root + "TransparentPopup";

    /// <summary>A CommonPopup in the look of the passes.</summary>
    public const string PlayerPassPopup = Root + "PlayerPassPopup";

    /// <summary>Two versions of CharaConditionalOperatorPopup: for lists, and for the hideout, without a filter for awakened couriers.</summary>
    public const string InventoryCharaOperatePopup = Root + "InventoryCharaOperatePopup",
        HideoutEditorViewCharaOperatePopup = Root + "HideoutEditorViewCharaOperatePopup";

    /// <summary>GoldPassAppealPopup for either pass.</summary>
    public const string GoldPassAppealPopup = Root + "GoldPass/GoldPassAppealPopup",
        PlatinumPassAppealPopup = Root + "VipPass/PlatinumPassAppealPopup";
}
