using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// More rewards and more tries in training until the day ends. Only one boost works at a time: another one waits in the gift box.
/// </summary>
public sealed class TrainingBoostStore : LazySingleton<TrainingBoostStore>, IRefreshedStore
{
    int _openedGift = -1;

    public bool IsActive { get; private set; }

    /// <summary>The player comes to the training grounds for the boost: their list begins with the training stages.</summary>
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
            // What is in the gift comes back through Receive.
            await EventBus.Instance.PublishAsync(new GiftBoxReceiveAction(action.GiftId), CancellationToken.None);
        }
        finally
        {
            _openedGift = -1;
        }
    }

    /// <summary>The player got a boost, from wherever. It begins at once.</summary>
    internal void Receive() => Begin(_openedGift);

    void Begin(int giftId)
    {
        StatusAPI.SetTrainingBoost(true, TimeUtility.FormatDate(TimeUtility.NowSeconds));
        IsActive = true;
        // What shines with it knows.
        EventBus.Instance.Publish(new RequestVipPassStateAction());
        OnInvoke.Publish(new(giftId));
    }
}
