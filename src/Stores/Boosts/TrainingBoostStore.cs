using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// More rewards and more tries in training until the day ends. Only one boost works at a time: another one waits in the gift box.
/// </summary>
public sealed class TrainingBoostStore : LazySingleton<TrainingBoostStore>, IRefreshedStore
{
    int _openedGift = -1;

    public bool IsActive { get; private set; }

    /// <summary>Whether the training screen opens at the training stages, because the player comes there for the boost.</summary>
    public bool JumpToTrainingRows { get; private set; }
    public Signal<InvokeTrainingBoostAction> OnInvoke { get; } = new();
    public Signal<Unit> OnAlreadyActive { get; } = new();
    public Signal<RequestTrainingBoostConfirmAction> OnConfirmRequest { get; } = new();

    void IRefreshedStore.Initialize() => Initialize(false);
    public void Initialize(bool jumpToTrainingRows) =>
        (IsActive, JumpToTrainingRows) = (StatusAPI.GetIsTrainingBoost(), jumpToTrainingRows);

    public void RegisterActions(EventBus bus)
    {
        bus.RegisterAsync<InvokeTrainingBoostAction>(OnInvokeAsync);
        bus.Register<RequestTrainingBoostConfirmAction>(OnRequestConfirm);
        bus.Register<ClearTrainingRowsJumpAction>(_ => JumpToTrainingRows = false);
    }

    void OnRequestConfirm(RequestTrainingBoostConfirmAction action)
    {
        IsActive = StatusAPI.GetIsTrainingBoost();
        if (IsActive) OnAlreadyActive.Publish();
        else OnConfirmRequest.Publish(action);
    }

    async Task OnInvokeAsync(InvokeTrainingBoostAction action, CancellationToken cancellation)
    {
        if (StatusAPI.GetIsTrainingBoost())
        {
            OnAlreadyActive.Publish();
            return;
        }
        if (action.GiftId < 0)
        {
            Begin(-1);
            return;
        }
        _openedGift = action.GiftId;
        try
        {
            // Opening the gift calls Receive.
            await EventBus.Instance.PublishAsync(new GiftBoxReceiveAction(action.GiftId), CancellationToken.None);
        }
        finally
        {
            _openedGift = -1;
        }
    }

    /// <summary>Starts a boost that the player has received, wherever it came from.</summary>
    internal void Receive() => Begin(_openedGift);

    void Begin(int giftId)
    {
        StatusAPI.SetTrainingBoost(true, TimeUtility.FormatDate(TimeUtility.NowSeconds));
        IsActive = true;
        // When views receive the state of the VIP passes, the effects of training boosts are updated, too.
        EventBus.Instance.Publish(new RequestVipPassStateAction());
        OnInvoke.Publish(new(giftId));
    }
}
