using Shared.Utility;

namespace Ostra.Stores;

public sealed class SupportCardLimitBreakStore()
    : LimitBreakStore<SupportCardLimitBreakStore>(2, SpendRoute.SupportCardLimitBreakUpgrade, ActionLogType.SupportCardLimitBreak), IStore
{
    public Signal<(ThumbnailDto Card, SupportCardStatusDto Status)> OnShowStatus { get; } = new();

    /// <summary>The keepsake's values after the selected steps. IsChanged is always true.</summary>
    public Signal<(SupportCardStatusDto Status, bool IsChanged)> OnPreview { get; } = new();
    public Signal<(SupportCardLimitBreakDto Target, ThumbnailDto Card, SupportCardStatusDto Status)> OnLimitBreakCompleted { get; } = new();

    public override IDisposable Activate() =>
        Disposable.Combine(base.Activate(), EventBus.Instance.TakeOver<ChangeSelectSupportCardAction>(OnSelect));

    public void RegisterActions(EventBus bus)
    {
        bus.Register<StartSupportCardLimitBreakAction>(OnStart);
        bus.Register<PreviewSupportCardLimitBreakAction>(OnRequestPreview);
        bus.Register<ShowSupportCardLimitBreakStatusAction>(OnShow);
    }

    void OnSelect(ChangeSelectSupportCardAction action)
    {
        if (SupportCardAPI.BuildDetail(action.Card.ItemId) is { } status) OnShowStatus.Publish((action.Card, status));
    }

    void OnShow(ShowSupportCardLimitBreakStatusAction action)
    {
        SelectedSteps = 0;
        if (Describe(action.UniqId) is var (card, status)) OnShowStatus.Publish((card, status));
    }

    void OnStart(StartSupportCardLimitBreakAction action) =>
        Start(action.UniqId, SupportCardMasterAPI.GetSupportCardEntity(action.UniqId)?.Rarity, hasPersonalMaterial: false);

    void OnRequestPreview(PreviewSupportCardLimitBreakAction action)
    {
        if (SupportCardAPI.Get(action.UniqId) is not { } owned) return;
        var status = SupportCardAPI.BuildDetail(owned.UniqId, owned.Exp, owned.LimitBreakCount + SelectedSteps);
        if (status is not null) OnPreview.Publish((status, true));
    }

    static (ThumbnailDto Card, SupportCardStatusDto Status)? Describe(int uniqId)
    {
        if (SupportCardAPI.Get(uniqId) is not { } owned || SupportCardLists.Describe(owned) is not { } listed) return null;
        return SupportCardAPI.BuildDetail(uniqId) is { } status ? (listed.Thumbnail, status) : null;
    }

    protected override int? LimitBreakCountOf(int uniqId) => SupportCardAPI.Get(uniqId)?.LimitBreakCount;
    protected override void SaveLimitBreakCount(int uniqId, int count) => SupportCardAPI.SetLimitBreak(uniqId, count);

    protected override void TellCompleted(SupportCardLimitBreakDto target)
    {
        if (Describe(target.UniqId) is var (card, status)) OnLimitBreakCompleted.Publish((target, card, status));
    }
}
