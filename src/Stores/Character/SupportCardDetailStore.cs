using Shared.UI;
using Shared.Utility;

namespace Ostra.Stores;

public sealed record CloseSupportCardDetailAction;
public sealed record OpenSupportCardLevelUpgradeAction;

/// <summary>The details of a keepsake. This screen opens on top of another one, whose popups are hidden meanwhile.</summary>
public sealed class SupportCardDetailStore : LazySingleton<SupportCardDetailStore>, IStore
{
    public Signal<(int CardId, SupportCardRarity Rarity)> CardIdAndRarity { get; } = new();
    public Signal<SupportCardStatusDto> CardDetail { get; } = new();
    public Signal<string> PreviousScene { get; } = new();
    public int CardId { get; private set; }
    public int PopupGroupId { get; private set; }

    /// <summary>The keepsake's values; those of a new one if the player doesn't own it.</summary>
    public static SupportCardStatusDto? GetDetailModel(int cardId) =>
        SupportCardAPI.BuildDetail(cardId) ?? SupportCardAPI.BuildDetail(cardId, exp: 0, limitBreakCount: 0);

    public void Initialize(string previousScene, int cardId)
    {
        CardId = cardId;
        PreviousScene.Publish(previousScene);
        if (GetDetailModel(cardId) is { } detail)
        {
            CardIdAndRarity.Publish((cardId, detail.Rarity));
            CardDetail.Publish(detail);
        }
        PopupGroupId = PopupProvider.Instance.InvisualizePopupGroup(out var group) ? group : -1;
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<CloseSupportCardDetailAction>(OnClose);
        bus.Register<OpenSupportCardLevelUpgradeAction>(OnOpenLevelUpgrade);
    }

    void OnClose(CloseSupportCardDetailAction action)
    {
        PopupProvider.Instance.VisualizeCurrentPopupGroup(PopupGroupId);
        SceneNavigator.RemoveSceneIfLoaded(SceneNames.OutGameSupportCardDetail);
    }

    void OnOpenLevelUpgrade(OpenSupportCardLevelUpgradeAction action) =>
        SceneNavigator.ChangeScene(new SupportCardLevelUpgradeSceneContext(CardId));
}
