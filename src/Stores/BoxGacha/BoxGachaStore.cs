using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The prize box of an event: how many of each prize are still in it. What was drawn follows from the stored history.</summary>
public sealed class BoxGachaStore : LazySingleton<BoxGachaStore>, IStore
{
    readonly ReactiveProperty<IReadOnlyList<BoxGachaSlotDto>> _all = new([]), _remaining = new([]), _lastDrawn = new([]);
    readonly ReactiveProperty<IReadOnlyList<PlayerBoxGachaHistoryRecord>> _history = new([]);
    readonly ReactiveProperty<int> _lap = new();

    /// <summary>Everything that is in a new box.</summary>
    public ReadOnlyReactiveProperty<IReadOnlyList<BoxGachaSlotDto>> AllSlots => _all;
    public ReadOnlyReactiveProperty<IReadOnlyList<BoxGachaSlotDto>> RemainingSlots => _remaining;
    public ReadOnlyReactiveProperty<IReadOnlyList<BoxGachaSlotDto>> LastDrawn => _lastDrawn;
    public ReadOnlyReactiveProperty<IReadOnlyList<PlayerBoxGachaHistoryRecord>> History => _history;
    public ReadOnlyReactiveProperty<int> Lap => _lap;
    /// <summary>Whether this is the last kind of box. It repeats from here on, and a draw no longer ends early at the last top prize.</summary>
    public bool IsFinalLapReached { get; private set; }
    public BoxGachaBaseEntity? BoxGacha { get; private set; }
    public BoxGachaDetailEntity? BoxGachaCost { get; private set; }

    public void Initialize(int boxGachaId)
    {
        BoxGacha = BoxGachaAPI.GetBoxGachaEntity(boxGachaId);
        BoxGachaCost = BoxGachaAPI.GetBoxGachaCostEntity(boxGachaId);
        SetLap(boxGachaId, BoxGachaLapAPI.GetLap(boxGachaId));
        BuildBox(boxGachaId, _lap.Value);
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<DrawBoxGachaAction>(OnDraw);
        bus.Register<RebuildBoxGachaAction>(OnRebuild);
        bus.Register<AdvanceBoxGachaLapAction>(OnAdvanceLap);
    }

    void SetLap(int boxGachaId, int lap)
    {
        _lap.Value = lap;
        IsFinalLapReached = lap >= (BoxGachaAPI.GetLastLapEntity(boxGachaId)?.GachaLap ?? 0);
    }

    void OnRebuild(RebuildBoxGachaAction action)
    {
        if (BoxGacha is { } box) BuildBox(box.BoxGachaId, _lap.Value);
    }

    void OnAdvanceLap(AdvanceBoxGachaLapAction action)
    {
        if (BoxGacha is { } box) SetLap(box.BoxGachaId, BoxGachaLapAPI.NextLap(box.BoxGachaId));
    }

    void BuildBox(int boxGachaId, int lap)
    {
        List<BoxGachaSlotDto> slots =
        [
            .. from prize in BoxGachaAPI.GetPrizeEntitiesOfLap(boxGachaId, lap).OrderBy(prize => prize.Id)
               from number in Enumerable.Range(1, prize.ItemAmount)
               select new BoxGachaSlotDto(number, prize),
        ];
        _all.Value = [.. slots];
        foreach (var drawn in BoxGachaHistoryAPI.GetByLap(boxGachaId, lap))
        {
            var taken = slots.FindIndex(slot => (slot.Content.ItemType, slot.Content.ItemId, slot.Content.ItemVal) == (drawn.ItemType,
                drawn.OptionalId, drawn.ItemVal));
            if (taken >= 0) slots.RemoveAt(taken);
        }
        _remaining.Value = slots;
        _history.Value = BoxGachaHistoryAPI.GetRecent(boxGachaId, CommonConstants.GetInt("gacha_history_show_max_count"));
    }

    void OnDraw(DrawBoxGachaAction action)
    {
        List<BoxGachaSlotDto> left = [.. _remaining.Value], drawn = [];
        while (drawn.Count < action.Count && left.Count > 0)
        {
            var prize = left[Dice.Shared.Range(0, left.Count)].Content;
            var slot = left.First(other => other.Content == prize);
            left.Remove(slot);
            drawn.Add(slot);
            // The last top prize ends the draw, because it unlocks the next box.
            if (prize.IsResetTarget && !IsFinalLapReached && !left.Exists(other => other.Content.IsResetTarget)) break;
        }
        _lastDrawn.Value = drawn;
        _remaining.Value = left;
    }
}
