using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Raises the level limit of couriers. Some can also use a material of their own.</summary>
public sealed class CharacterLimitBreakStore()
    : LimitBreakStore<CharacterLimitBreakStore>(1, SpendRoute.CharacterLimitBreakUpgrade, ActionLogType.CharaLimitBreak), IStore
{
    public Signal<(int UniqId, AwakeningCharacterStatus Status)> OnShowStatus { get; } = new();

    /// <summary>The courier's values after the selected steps, and whether any step is selected.</summary>
    public Signal<(AwakeningCharacterStatus Status, bool IsChanged)> OnPreview { get; } = new();
    public Signal<(SupportCardLimitBreakDto Target, AwakeningCharacterStatus Status)> OnLimitBreakCompleted { get; } = new();

    public override IDisposable Activate() =>
        Disposable.Combine(base.Activate(), EventBus.Instance.TakeOver<ChangeSelectCharacterAction>(OnSelect));

    public void RegisterActions(EventBus bus)
    {
        bus.Register<StartCharacterLimitBreakAction>(OnStart);
        bus.Register<PreviewCharacterLimitBreakAction>(OnRequestPreview);
        bus.Register<SelectPersonalLimitBreakCountAction>(OnSelectPersonalCount);
        bus.Register<ShowCharacterLimitBreakStatusAction>(OnShow);
        bus.Register<ExecutePersonalLimitBreakAction>(action => Execute(action.Items, action.Target));
    }

    void OnSelect(ChangeSelectCharacterAction action) => ShowStatus(action.UniqId);

    void OnShow(ShowCharacterLimitBreakStatusAction action)
    {
        SelectedSteps = 0;
        ShowStatus(action.UniqId);
    }

    void ShowStatus(int uniqId)
    {
        if (CharacterAPI.GetDetail(uniqId) is { } status) OnShowStatus.Publish((uniqId, status));
    }

    void OnStart(StartCharacterLimitBreakAction action) =>
        Start(action.UniqId, CharacterMasterAPI.GetCharacterBattleEntity(action.UniqId)?.Rarity, TargetItemAPI.HasItems(TargetType, action.UniqId));

    void OnSelectPersonalCount(SelectPersonalLimitBreakCountAction action) => Require(action.Steps,
        TargetItemAPI.GetItems(TargetType, action.UniqId).Select(row => new ItemAmount((ItemType)row.ItemType, row.Amount,
            (ItemType)row.ItemType == ItemType.OstraCoin ? "" : action.UniqId.ToString(CultureInfo.InvariantCulture))));

    void OnRequestPreview(PreviewCharacterLimitBreakAction action)
    {
        if (CharacterAPI.Find(action.UniqId) is not { } owned) return;
        var count = owned.LimitBreakCount + SelectedSteps;
        var status = CharacterAPI.BuildDetail(owned.UniqId, owned.Exp, count, owned.SkillLevel, owned.AwakeningStatus);
        if (status is not null) OnPreview.Publish((status, SelectedSteps != 0));
    }

    protected override int? LimitBreakCountOf(int uniqId) => CharacterAPI.Find(uniqId)?.LimitBreakCount;
    protected override void SaveLimitBreakCount(int uniqId, int count) => CharacterAPI.SetLimitBreakCount(uniqId, count);
    protected override string LogLine(UseItemDto item) =>
        string.Create(CultureInfo.InvariantCulture, $"ItemType:{item.ItemDto.Type} OptionId:{item.ItemDto.OptionId} UseItemCount:{item.UseCount}");

    protected override void TellCompleted(SupportCardLimitBreakDto target)
    {
        if (CharacterAPI.GetDetail(target.UniqId) is { } status) OnLimitBreakCompleted.Publish((target, status));
    }
}
