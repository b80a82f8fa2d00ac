namespace Ostra.InGame.View;

/// <summary>Plays the effects that models and views ask for by message: on a piece, and the markers of a skill's range.</summary>
public sealed class EffectPoolView : SimpleViewBase
{
    PuzzleView _puzzleView = null!;
    /// <summary>Covers the board while a skill's range is shown. A tap on it hides the range markers.</summary>
    CommonButton _focusBackGroundImage = null!;
    Node _pieceViewRoot = null!;
    readonly OneShotTimer _rangeMarkerTimer = new();
    readonly List<PieceRangeEffectView> _rangeMarkers = [];

    public override void Setup()
    {
        var relay = EffectRelayModel.Instance;
        relay.EffectRequested.Subscribe(request => OnPieceEffectRequested(request.Message)).AddTo(this);
        relay.SkillRangeCellShown.Subscribe(message => ShowRangeMarker(message.Cell, message.Delay)).AddTo(this);
        relay.SkillRangeHidden.Subscribe(_ => ClearRangeMarkers()).AddTo(this);
        _focusBackGroundImage.OnClickDefendChattering.Where(_ => _rangeMarkerTimer.IsRunning).Subscribe(_ => ClearRangeMarkers())
            .AddTo(this);
    }

    void OnPieceEffectRequested(PlayEffectMessage request)
    {
        foreach (var view in _puzzleView.PieceViews)
        {
            if (view.PieceId != request.Value) continue;
            if (ResourceLoader.LoadTemplate(request.EffectName)?.Create<EffectView>(view.Node) is not { } effect) return;
            effect.Place.LocalScale = request.WorldPosition;
            effect.Play();
            return;
        }
    }

    void ShowRangeMarker(BoardCell cell, float duration)
    {
        if (ResourceLoader.LoadTemplate(InGameAssetPaths.Effects.PieceRange)?.Create<PieceRangeEffectView>(_pieceViewRoot) is { } marker)
        {
            marker.Place.LocalPosition = BoardSpace.At(cell);
            _rangeMarkers.Add(marker);
            marker.Play();
        }
        _focusBackGroundImage.Node.Active = true;
        EventBus.Instance.Publish(new SkillRangeVisibleMessage(true));
        // Every cell of a range restarts the timer, so that all markers disappear together.
        _rangeMarkerTimer.Start(duration, ClearRangeMarkers);
    }

    void ClearRangeMarkers()
    {
        _focusBackGroundImage.Node.Active = false;
        EventBus.Instance.Publish(new SkillRangeVisibleMessage(false));
        _rangeMarkerTimer.Stop();
        foreach (var marker in _rangeMarkers) marker.Hide();
        _rangeMarkers.Clear();
    }

    protected override void OnDestroy() => _rangeMarkerTimer.Stop();
}
