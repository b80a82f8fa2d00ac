using Ostra.Stores;
using SharedOutGame.Lottery;

namespace Ostra.OutGame.Lottery;

/// <summary>How much of a draw the player wants to see.</summary>
enum GradeShowResult { Complete = 0, SkipStaging = 1, SkipAll = 2 }

/// <summary>Shows the draw, prize after prize, from the sixth to the first, and at last everything that the player has won.</summary>
public sealed class WinnerAnnouncementPopup : BasePopup
{
    GradeShowView _gradeShowView = null!;
    WinnerAnnouncementView _winnerAnnouncementView = null!;
    [States("Show", "Hide")]
    ClipPlayer _logoPanelAnimation = null!;
    Image _logoImage = null!;

    bool IsDrawing => _winnerAnnouncementView.Node.Active;
    public override IButtonInput? YesButtonInput => IsDrawing ? _winnerAnnouncementView.NextButton : _gradeShowView.StartButton;
    public override IButtonInput? CloseButtonInput => IsDrawing ? _winnerAnnouncementView.SkipAllButton : _gradeShowView.SkipAllButton;

    public static Task ShowAsync(EventWinningResult result, CancellationToken token) =>
        AppServices.PopupProvider.Provide<WinnerAnnouncementPopup>().PlayAsync(result, token);

    async Task PlayAsync(EventWinningResult result, CancellationToken cancellation)
    {
        using var life = CancellationTokenSource.CreateLinkedTokenSource(cancellation, Node.Life);
        var token = life.Token;
        _logoImage.Sprite = ResourceLoader.LoadLotteryLogo(result.LotteryEvent.LotteryEventId);
        _gradeShowView.Introduce(result.LotteryEvent.LotteryEventId);
        TakesEnter = true;
        _transition.Play("Show");
        LotteryViewResources.Play(LotteryViewResources.TitleSound);
        await _logoPanelAnimation.PlayAsTask("Show", token);
        await _logoPanelAnimation.PlayAsTask("Hide", token);
        foreach (var (_, grade) in result.ByGrade.OrderByDescending(entry => entry.Key))
        {
            var choice = await _gradeShowView.ShowGrade(grade, token);
            if (choice == GradeShowResult.SkipAll
                || !await _winnerAnnouncementView.ShowAnnouncement(grade, choice == GradeShowResult.Complete, token)) break;
        }
        var winnings = AppServices.PopupProvider.Provide<LotteryResultListPopup>();
        var closed = winnings.OnClose.FirstAsync(token);
        winnings.Setup(result);
        await closed;
        closed = OnClose.FirstAsync(token);
        Hide();
        await closed;
    }
}

/// <summary>Tells which prize comes next and what it is, and lets the player choose how much of it to see.</summary>
public sealed class GradeShowView : Component
{
    [States("Show", "Hide")]
    ClipPlayer _gradeShowPanelAnimation = null!;
    CommonButton _startAnnouncementStagingButton = null!, _skipCurrentAnnouncementButton = null!, _skipAllAnnouncementButton = null!;
    Image _gradeImage = null!;
    Text _buttonText = null!;
    LotteryRewardsView _rewardsView = null!;
    Node _withoutTicket = null!;

    public CommonButton StartButton => _startAnnouncementStagingButton;
    public CommonButton SkipAllButton => _skipAllAnnouncementButton;

    /// <summary>Shows an explanation to players without a ticket, as they may not know the raffle.</summary>
    internal void Introduce(int lotteryEventId) =>
        _withoutTicket.Active = LotteryFacade.GetPossessionList(lotteryEventId).PossessionLotteries.Count == 0;

    internal async Task<GradeShowResult> ShowGrade(GradeResult result, CancellationToken token)
    {
        var grade = result.Grade;
        Node.Active = true;
        _gradeImage.Sprite = LotteryViewResources.GradeIcon(grade.WinningGrade);
        _buttonText.Value = LocalizedText.Format("lottery-show-grade-button-label", grade.GradeName);
        _rewardsView.Show(LotteryResultRow.Sum([result.Prize]));
        _gradeShowPanelAnimation.Play("Show");
        LotteryViewResources.Play(LotteryViewResources.GradeSound(grade.WinningGrade));
        var choice = await Observable.Merge(
            _startAnnouncementStagingButton.OnClick.Select(_ => GradeShowResult.Complete),
            _skipCurrentAnnouncementButton.OnClick.Select(_ => GradeShowResult.SkipStaging),
            _skipAllAnnouncementButton.OnClick.Select(_ => GradeShowResult.SkipAll)).FirstAsync(token);
        if (choice == GradeShowResult.Complete) await _gradeShowPanelAnimation.PlayAsTask("Hide", token);
        Node.Active = false;
        return choice;
    }
}
