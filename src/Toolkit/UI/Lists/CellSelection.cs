namespace Shared.UI;

/// <summary>The events of a cell that can be tapped.</summary>
public interface ISelectable<TRecord>
{
    Observable<TRecord> OnSelect { get; }

    /// <summary>Taps. After each, others on the same cell are ignored for a second.</summary>
    Observable<TRecord> OnSelectDefendChattering { get; }

    /// <summary>The cell's first tap.</summary>
    Observable<TRecord> OnSelectOnce { get; }
    Observable<TRecord> OnSelectByLongTap { get; }
}

/// <summary>Creates the streams of a cell from its button. Each record says what the cell shows at that moment.</summary>
sealed class CellSelection<TRecord>(Button input, LongTapTrigger? trigger, Func<TRecord> record) : ISelectable<TRecord>
{
    static readonly TimeSpan ReInputSpan = TimeSpan.FromSeconds(1), LongTapThreshold = TimeSpan.FromSeconds(.5);

    readonly LongTapValidate _longTapValidate = new(LongTapThreshold);

    /// <summary>Ignores a player who keeps tapping, and can't have seen yet which row has appeared there.</summary>
    Observable<Unit> Taps => input.Clicked.Where(_ => !(Input.IsHasty && Input.IsRestless));

    public Observable<TRecord> OnSelect => Taps.Select(_ => record());
    public Observable<TRecord> OnSelectDefendChattering => Taps.ThrottleFirst(ReInputSpan).Select(_ => record());
    public Observable<TRecord> OnSelectOnce => Taps.Take(1).Select(_ => record());
    public Observable<TRecord> OnSelectByLongTap =>
        trigger is null ? Observable.Empty<TRecord>() : _longTapValidate.Validate(trigger).Select(_ => record());
}

/// <summary>A list's own selection streams, which combine those of all its cells.</summary>
sealed class ListSelection<TRecord> : ISelectable<TRecord>
{
    readonly Subject<TRecord> _select = new(), _defended = new(), _once = new(), _longTap = new();
    readonly ReactiveProperty<bool> _takesLongTaps = new();

    public Observable<TRecord> OnSelect => _select;
    public Observable<TRecord> OnSelectDefendChattering => _defended;
    public Observable<TRecord> OnSelectOnce => _once;

    /// <summary>Until this is read, long taps aren't detected, so that a normal tap may take as long as the player likes.</summary>
    public Observable<TRecord> OnSelectByLongTap
    {
        get
        {
            _takesLongTaps.Value = true;
            return _longTap;
        }
    }

    public void Bind(ISelectable<TRecord> cell, Component owner)
    {
        cell.OnSelect.Subscribe(_select.OnNext).AddTo(owner);
        cell.OnSelectDefendChattering.Subscribe(_defended.OnNext).AddTo(owner);
        cell.OnSelectOnce.Subscribe(_once.OnNext).AddTo(owner);
        _takesLongTaps.Where(takes => takes).Take(1).SelectMany(_ => cell.OnSelectByLongTap).Subscribe(_longTap.OnNext).AddTo(owner);
    }
}
