namespace Shared.UI;

/// <summary>What a cell that can be tapped tells.</summary>
public interface ISelectable<TRecord>
{
    Observable<TRecord> OnSelect { get; }

    /// <summary>Without taps on the same cell that follow within a second.</summary>
    Observable<TRecord> OnSelectDefendChattering { get; }

    /// <summary>The cell's first tap.</summary>
    Observable<TRecord> OnSelectOnce { get; }
    Observable<TRecord> OnSelectByLongTap { get; }
}

/// <summary>Makes the streams of a cell out of its button; each record tells what the cell shows at that moment.</summary>
sealed class CellSelection<TRecord>(Button input, LongTapTrigger? trigger, Func<TRecord> record) : ISelectable<TRecord>
{
    static readonly TimeSpan ReInputSpan = TimeSpan.FromSeconds(1), LongTapThreshold = TimeSpan.FromSeconds(.5);

    readonly LongTapValidate _longTapValidate = new(LongTapThreshold);

    /// <summary>Whoever goes on tapping can't have seen yet which row has come up there.</summary>
    Observable<Unit> Taps => input.Clicked.Where(_ => !(Input.IsHasty && Input.IsRestless));

    public Observable<TRecord> OnSelect => Taps.Select(_ => record());
    public Observable<TRecord> OnSelectDefendChattering => Taps.ThrottleFirst(ReInputSpan).Select(_ => record());
    public Observable<TRecord> OnSelectOnce => Taps.Take(1).Select(_ => record());
    public Observable<TRecord> OnSelectByLongTap =>
        trigger is null ? Observable.Empty<TRecord>() : _longTapValidate.Validate(trigger).Select(_ => record());
}

/// <summary>A list's own selection streams, fed by each cell once it is handed out.</summary>
sealed class ListSelection<TRecord> : ISelectable<TRecord>
{
    readonly Subject<TRecord> _select = new(), _defended = new(), _once = new(), _longTap = new();
    readonly ReactiveProperty<bool> _takesLongTaps = new();

    public Observable<TRecord> OnSelect => _select;
    public Observable<TRecord> OnSelectDefendChattering => _defended;
    public Observable<TRecord> OnSelectOnce => _once;

    /// <summary>Until somebody asks for them, a tap may take as long as it likes.</summary>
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
