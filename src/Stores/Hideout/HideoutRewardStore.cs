using Shared.Utility;

namespace Ostra.Stores;

/// <summary>A present that a courier has for the player.</summary>
/// <param name="ItemPoolSetId">The pool from which the reward was drawn.</param>
public sealed record CharacterPresent(HideoutResourceCategory Category, int ResourceId, ValidatedWeightedItemEntry Reward,
    int ItemPoolSetId)
{
    /// <param name="description">Says in the gift box who the present is from.</param>
    public GiftItemDto ToGift(string description) => new(Reward.Item,
        new(RewardRoute.HideoutCharacterPresent, [ItemPoolSetId, Reward.TargetId]), description, Reward.ServerValidateId,
        RewardKeyFactory.ForHideoutCharacterPresent(ItemPoolSetId, Reward.TargetId, Reward.Item));
}

/// <summary>The presents and emotes of the couriers in the hideout.</summary>
public sealed class HideoutRewardStore : LazySingleton<HideoutRewardStore>, IStore
{
    static readonly TimeSpan StandardInterval = TimeSpan.FromHours(6);

    readonly ReactiveProperty<CharacterPresent?> _present = new();
    readonly ReactiveProperty<IReadOnlyList<HideoutAction>> _unlockedActions = new([]);
    readonly ReactiveProperty<WeightedEmoteEntry?> _drawnEmote = new();
    readonly SerialDisposable _timer = new();

    /// <summary>The present that a courier has at the moment, or null. It isn't saved: when the hideout opens again, another one is drawn.</summary>
    public ReadOnlyReactiveProperty<CharacterPresent?> Present => _present;
    /// <summary>
    /// The actions that the hideout's book of actions lists. Some of them can't be used yet, for example because a courier's level is too low.
    /// </summary>
    public ReadOnlyReactiveProperty<IReadOnlyList<HideoutAction>> UnlockedActions => _unlockedActions;
    public ReadOnlyReactiveProperty<WeightedEmoteEntry?> DrawnEmote => _drawnEmote;

    public void RegisterActions(EventBus bus)
    {
        // HideoutCoreStore has to handle these actions first.
        var room = HideoutCoreStore.Instance;
        room.RegisterActions(bus);
        bus.Register<InitializeHideoutAction>(OnInitialize);
        bus.Register<ReceiveHideoutRewardAction>(OnReceive);
        bus.Register<LoadLayoutAction>(OnLoad, [room.LoadLayoutHandlerId]);
        bus.Register<HideoutPausedMessage>(OnPaused);
        bus.Register<HideoutResumedMessage>(_ => WatchForPresents());
        bus.Register<RemoveElementAction>(OnRemove, [room.RemoveElementHandlerId]);
        bus.Register<DrawHideoutEmoteAction>(OnDrawEmote);
        bus.Register<MarkPackAppealedAction>(action => VoicePackAppeal.MarkAppealed(action.PackId));
    }

    void OnInitialize(InitializeHideoutAction action)
    {
        var data = HideoutServices.LocationData;
        _unlockedActions.Value = [.. data.GetUnlockedActions()
            .Select(unlocked => data.Actions.GetValueOrDefault(unlocked.ActionId) ?? unlocked)];
        _present.Value = null;
    }

    void OnLoad(LoadLayoutAction action) => WatchForPresents();

    /// <summary>No present appears while the player is visiting another hideout.</summary>
    void OnPaused(HideoutPausedMessage message) => _timer.Disposable = null;

    /// <summary>Checks every second whether a present is due, as long as the hideout is open.</summary>
    void WatchForPresents()
    {
        var seconds = Observable.Interval(TimeSpan.FromSeconds(1)).TakeWhile(_ => Scenes.All.Any(scene => scene.Name == SceneNames.Hideout));
        _timer.Disposable = seconds.Where(_ => Scenes.Active.Name == SceneNames.Hideout).Subscribe(_ => TryPublishPresent());
        TryPublishPresent();
    }

    void TryPublishPresent()
    {
        if (_present.Value is not null || Givers().Count == 0 || !CharacterPresentRules.CanPublish()) return;
        if (HideoutPresentAPI.GetCurrentPublish() is not { } publish) return;
        if (CharacterPresentRules.DrawPresentReward(publish) is { } reward) Give(reward, publish.ItemPoolSetId);
    }

    static List<PlacedElement> Givers()
    {
        var placed = HideoutServices.Store.PlacedElements;
        return [.. placed.GetValueOrDefault(HideoutResourceCategory.Character) ?? [],
            .. placed.GetValueOrDefault(HideoutResourceCategory.AnotherCostume) ?? []];
    }

    void Give(ValidatedWeightedItemEntry reward, int itemPoolSetId)
    {
        var givers = Givers();
        var giver = givers.Count == 0 ? null : givers[Dice.Shared.Range(0, givers.Count)].OwnedLayoutElement;
        _present.Value = giver is null ? null : new(giver.Category, giver.OwnedResource.ResourceId, reward, itemPoolSetId);
    }

    /// <summary>Passes the present to a random courier if its giver, or any furniture, is removed.</summary>
    void OnRemove(RemoveElementAction action)
    {
        if (_present.Value is not { } present) return;
        var category = action.Element.Category.ToResource();
        var isGiver = category == present.Category && action.Element.ResourceId == present.ResourceId;
        if (isGiver || category == HideoutResourceCategory.Furniture) Give(present.Reward, present.ItemPoolSetId);
    }

    /// <summary>Saves the gift together with the time of the next one. Otherwise, the player could receive the same present twice.</summary>
    void OnReceive(ReceiveHideoutRewardAction action) => RecordStore.Instance.InTransaction(() =>
    {
        RewardReceiveActions.ReceiveRewards([action.Reward]);
        if (action.Reward.RewardRoute.Type != RewardRoute.HideoutCharacterPresent) return;
        var drawn = WeightedPick.PickOne(HideoutPresentAPI.GetPublishIntervals() ?? [], entry => entry.Weight);
        CharacterPresentRules.PlanNext(drawn?.Interval ?? StandardInterval);
        _present.Value = null;
    });

    // OnNext notifies the views even if the same emote is drawn again.
    void OnDrawEmote(DrawHideoutEmoteAction action) =>
        _drawnEmote.OnNext(WeightedPick.PickOne(HideoutPresentAPI.GetEmotePool(), entry => entry.Weight));

    public override void Release()
    {
        _timer.Dispose();
        base.Release();
    }
}
