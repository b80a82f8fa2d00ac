namespace Ostra.InGame.View;

/// <summary>
/// The icon for one kind of effect on a courier or an enemy. It is shown as long as such an effect lasts, with
/// their number if there are several, and pulses in the last turn. Permanent effects of the skill deck have none.
/// </summary>
public sealed class StateIconView : Component
{
    const int LastTurn = 1;

    BuffType _buffType = BuffType.None;
    /// <summary>Set for effects on new pieces: more of this colour enter the board, or none if <see cref="_isDrought"/> is set.</summary>
    PieceColor _pieceColor;
    bool _isDrought;
    Text? _overLapCount;
    [States("Default", "Loop")]
    ClipPlayer _animation = null!;

    readonly CompositeDisposable _binding = [];
    bool _showsCount;
    IReadOnlyList<IBuffModel> _buffs = [];
    Func<IBoardEffect, bool> _isOwn = static _ => false;

    static BoardModel Board => BoardModel.Instance;

    /// <param name="isOwn">Whether an effect of the board belongs to this courier or enemy.</param>
    /// <param name="counts">Whether the number of effects is shown. Where there is little room, it isn't.</param>
    public void Setup(ObservableList<IBuffModel> buffs, Func<IBoardEffect, bool> isOwn, bool counts = true)
    {
        _binding.Clear();
        _buffs = buffs;
        _isOwn = isOwn;
        _showsCount = counts;
        if (_pieceColor == PieceColor.None) Follow(buffs);
        else Follow(Board.BoardEffects.Effects);
        Board.TurnEnded.Subscribe(_ => Refresh()).AddTo(_binding);
        Refresh();
    }

    protected override void OnDestroy() => _binding.Dispose();

    void Follow<T>(ObservableList<T> effects)
    {
        effects.Added.Subscribe(_ => Refresh()).AddTo(_binding);
        effects.Removed.Subscribe(_ => Refresh()).AddTo(_binding);
    }

    bool Matches(IBuffModel buff)
    {
        if (buff.Type == _buffType) return !buff.IsPermanent || buff.Type == BuffType.Passive;
        return _buffType == BuffType.SkillBan && buff.Type == BuffType.SkillGaugeNotCharge;
    }

    bool Matches(IBoardEffect effect)
    {
        if (!_isOwn(effect) || effect is not DropRateBoardEffect rate) return false;
        return rate.Color == _pieceColor && rate.IsDrought == _isDrought;
    }

    void Refresh()
    {
        var count = 0;
        var turns = 0;
        if (_pieceColor == PieceColor.None)
        {
            foreach (var buff in _buffs)
                if (Matches(buff)) Count(buff.RemainingTurns.CurrentValue);
        }
        else
        {
            foreach (var effect in Board.BoardEffects.Effects)
                if (Matches(effect)) Count(effect.RemainingTurns.CurrentValue);
        }
        Node.Active = count > 0;
        if (_overLapCount is not null) _overLapCount.Value = _showsCount && count > 1 ? count.ToString() : "";
        _animation.Play(turns <= LastTurn ? "Loop" : "Default");

        void Count(int remainingTurns)
        {
            count++;
            turns = Math.Max(turns, remainingTurns);
        }
    }
}
