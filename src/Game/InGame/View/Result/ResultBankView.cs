using System.Globalization;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>The gem jar after a cleared stage: a little fuller. A tap takes it away.</summary>
public sealed class ResultBankView : Component
{
    const int RankCount = 4;

    [States("Rank1", "Rank2", "Rank3", "Rank4", "Hide")]
    ClipPlayer _bankAnimation = null!;
    [States("Show_01", "Show_02")]
    ClipPlayer _gaugeAmine = null!;
    [States("Loop")]
    ClipPlayer _balloonAnimation = null!;
    Image _gauge = null!, _gaugeAdd = null!, _startDiaImage = null!, _endDiaImage = null!;
    Text _balloonRemainAmount = null!, _startDiaAmount = null!, _endDiaAmount = null!;
    Node _balloonRemain = null!, _balloonMax = null!;
    CommonButton _skipButton = null!;
    float _gaugeSpeedSec = .5f;
    int _milliSecondsDelayEndGaugeAnimation = 1000;

    readonly CancellationTokenSource _skip = new();
    BankSaving? _saving;

    /// <param name="saving">Null if the stage has saved nothing. Then the jar isn't shown.</param>
    public void Setup(BankSaving? saving)
    {
        _saving = saving;
        Node.Active = false;
        if (saving is null) return;
        _gauge.Fill = _gaugeAdd.Fill = RateOf(saving.SavingBefore);
        _balloonRemain.Active = _balloonMax.Active = false;
        _balloonRemainAmount.Value = Remaining(saving).ToString(CultureInfo.InvariantCulture);
        _startDiaImage.Sprite = ResourceLoader.LoadBankDiaImage(saving.BankRankId - 1);
        _endDiaImage.Sprite = ResourceLoader.LoadBankDiaImage(saving.BankRankId);
        _startDiaAmount.Value = saving.Coin.ToString(CultureInfo.InvariantCulture);
        _endDiaAmount.Value = saving.TotalCoin.ToString(CultureInfo.InvariantCulture);
        _skipButton.OnClickOnce.Subscribe(_ => _skip.Cancel()).AddTo(this);
    }

    static int Remaining(BankSaving saving) => saving.FreeCoin - saving.SavingAfter;
    float RateOf(int amount) => _saving is { FreeCoin: > 0 } saving ? (float)amount / saving.FreeCoin : 0;

    /// <summary>Completes when the jar is gone again.</summary>
    public async Task Show()
    {
        if (_saving is not { } saving) return;
        Node.Active = true;
        try
        {
            await PlayAsync(saving, _skip.Token);
            await _bankAnimation.PlayAsTask("Hide", Node.Life);
        }
        catch (OperationCanceledException) when (this.IsAlive())
        {
            // The player has skipped the animation: hide the jar at once.
        }
        Node.Active = false;
    }

    async Task PlayAsync(BankSaving saving, CancellationToken skip)
    {
        var isFull = Remaining(saving) < 1;
        BattleSound.Play("SE", SoundCatalogue.Se.Popshop);
        await _bankAnimation.PlayAsTask($"Rank{(saving.BankRankId is >= 1 and <= RankCount ? saving.BankRankId : 1)}", skip);
        var rate = RateOf(saving.SavingAfter);
        foreach (var image in new[] { _gauge, _gaugeAdd }) image.FillTo(rate, _gaugeSpeedSec);
        BattleSound.Play("SE", SoundCatalogue.Se.Gauge);
        _balloonAnimation.Play("Loop");
        _balloonRemain.Active = !isFull;
        _balloonMax.Active = isFull;
        await _gaugeAmine.PlayAsTask(isFull ? "Show_02" : "Show_01", skip);
        await Wait.Seconds(_milliSecondsDelayEndGaugeAnimation / 1000f, skip);
    }

    protected override void OnDestroy() => _skip.Dispose();
}
