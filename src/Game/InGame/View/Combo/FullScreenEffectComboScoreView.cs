namespace Ostra.InGame.View;

/// <summary>Counts the chain of a move, with its score, while one of the couriers cheers.</summary>
public sealed class FullScreenEffectComboScoreView : FullScreenEffectView
{
    const int MinComboCount = 2;

    Text _comboCountText = null!, _comboScoreText = null!;
    int _comboCount;
    ComboVoicePlayer? _voicePlayer;

    public float ShowAnimationLength { get; private set; }

    public void Setup()
    {
        ShowAnimationLength = _simpleAnimation["Show"]?.Length ?? 0;
        _voicePlayer = new ComboVoicePlayer(PartyModel.Instance.Party.Select(character => character.CharacterUniqId));
    }

    public void SetComboCount(int count)
    {
        _comboCount = count;
        if (count < MinComboCount) return;
        _comboCountText.Value = count.ToString();
        _comboScoreText.Value = ScoreModel.Instance.MoveScore.ToString();
    }

    public override Task Show()
    {
        if (_comboCount < MinComboCount) return Task.CompletedTask;
        _simpleAnimation.Stop();
        _voicePlayer?.PlayRandomVoice();
        return base.Show();
    }

    public override Task Hide() => Task.CompletedTask;
}
