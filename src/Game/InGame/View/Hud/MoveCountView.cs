using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>The moves that are left, on a tag. The last five make it swing, faster and faster.</summary>
public sealed class MoveCountView : SimpleViewBase
{
    const int AlertThreshold = 5;
    static readonly float[] AlertSpeeds = [1, 1.5f, 1.4f, 1.3f, 1.2f, 1];

    Text _countText = null!;
    [States("Default", "Loop")]
    ClipPlayer _alertAnimation = null!;
    [States("Show")]
    ClipPlayer _enemySkillDownAnimation = null!;
    bool _alertDisabled;
    Tween? _shake;

    static BoardModel Board => BoardModel.Instance;

    public override void Setup()
    {
        Board.RemainingMoves.Skip(1).Subscribe(OnMoveCountChanged).AddTo(this);
        // The bonus spends the remaining moves: no reason to warn the player.
        Board.MoveBonusStarted.Subscribe(_ => _alertDisabled = true).AddTo(this);
        Board.IsBoardHighlighted.Subscribe(isOn => Node.SetLayer(isOn ? "UIAppeal" : "UI")).AddTo(this);
        PartyModel.Instance.PartyShaken.Subscribe(size => _shake = Node.ShakeBy(size, _shake)).AddTo(this);
        Board.MovesReduced.Subscribe(_ => _enemySkillDownAnimation.Play("Show")).AddTo(this);
    }

    void OnMoveCountChanged(int count)
    {
        _countText.Value = count.ToString();
        if (Board.IsReady.CurrentValue) BattleSound.Play(SoundCatalogue.Group.Se.MoveCount, SoundCatalogue.Se.PuzzleMoves);
        if (_alertDisabled || count > AlertThreshold)
        {
            if (_alertAnimation.Current == "Loop") _alertAnimation.Play("Default");
            return;
        }
        if (!_alertAnimation.IsPlaying("Loop")) _alertAnimation.Play("Loop");
        _alertAnimation.Speed = AlertSpeeds.ElementAtOrDefault(count) is > 0 and var speed ? speed : 1;
        if (count == AlertThreshold) BattleSound.Play("SE", SoundCatalogue.Se.PuzzleAlart);
    }
}
