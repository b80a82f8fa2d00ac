using Shared.Utility;

namespace Ostra.Stores;

public sealed record ChangeSelectSupportCardAction(ThumbnailDto Card);

/// <summary>Raises the level of the selected keepsake.</summary>
public sealed class SupportCardUpgradeStore() : LevelUpgradeStore<SupportCardUpgradeStore>(
    ItemType.SupportCardExpUpS, "card_levelup_exp_", "card_level_up_ostra_coin_cost_coefficient", SpendRoute.SupportCardLevelUpgrade)
{
    public Signal<(ThumbnailDto Thumbnail, SupportCardStatusDto Status)> OnShowSupportCardStatus { get; } = new();
    public Signal<(PlayerSupportCardInventoryRecord Owned, int PreviousLevel, int Rarity)> OnFixNextLevelStream { get; } = new();
    public int SelectSupportCardUniqId { get; private set; }

    protected override ActionLogType LevelUpLog => ActionLogType.SupportCardLevelUp;
    protected override int SelectedUniqId => SelectSupportCardUniqId;
    protected override bool OwnsSelected => SupportCardAPI.Get(SelectSupportCardUniqId) is not null;

    public override IDisposable Activate() =>
        Disposable.Combine(base.Activate(), EventBus.Instance.TakeOver<ChangeSelectSupportCardAction>(OnChangeSelect));

    void OnChangeSelect(ChangeSelectSupportCardAction action) => ChangeSelectSupportCard(action.Card.ItemId);

    void ChangeSelectSupportCard(int uniqId)
    {
        SelectSupportCardUniqId = uniqId;
        if (GetSupportCardStatusDto(uniqId) is not { } status) return;
        OnShowSupportCardStatus.Publish((GetThumbnailDTO(uniqId), status));
        Show(status.Level, status.MaxLevel, status.Exp, status.NextExp, status.TotalExp, status.LimitBreakCount);
    }

    public static SupportCardStatusDto? GetSupportCardStatusDto(int uniqId) => SupportCardAPI.BuildDetail(uniqId);
    public static int GetBackgroundTypeId(int rarity) => SupportCardLists.Frame(rarity);
    public static ThumbnailDto GetThumbnailDTO(int uniqId) =>
        new() { ItemType = ItemType.SupportCard, ItemId = uniqId, BackgroundRarity = GetBackgroundTypeId(SupportCardMasterAPI.GetRarity(uniqId)) };

    protected override int LevelOfExp(int exp) => SupportCardMasterAPI.GetLevelOfExp(SelectSupportCardUniqId, exp);
    protected override int NeedExp(int level) => SupportCardAPI.GetNeedExp(SelectSupportCardUniqId, level);
    protected override void Refresh() => ChangeSelectSupportCard(SelectSupportCardUniqId);
    protected override void SaveLevel(int level, int exp) => SupportCardAPI.SetLevel(SelectSupportCardUniqId, level, exp);
    protected override PowerDto? PowerAt(int level, int limitBreakCount) =>
        SupportCardMasterAPI.GetSupportCardEntity(SelectSupportCardUniqId) is { } card ? SupportCardMasterAPI.GetPower(card, level, limitBreakCount) : null;

    protected override void TellLevelUp(int previousLevel) =>
        OnFixNextLevelStream.Publish((SupportCardAPI.Get(SelectSupportCardUniqId)!, previousLevel, SupportCardMasterAPI.GetRarity(SelectSupportCardUniqId)));
}
