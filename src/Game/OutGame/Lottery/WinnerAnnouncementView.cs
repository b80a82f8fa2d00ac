/*
 * Runs the announcement of one prize as a single awaited sequence. ShowAnnouncement fills the
 * panel through Prepare, opens it, lets DrawAsync reveal the numbers and the outcome, then waits
 * for the next button before closing. A tap on the skip button cancels whichever of these steps is
 * pending. Without staging the same path is taken, but slots and clips jump to their final state.
 */
using Ostra.Stores;
using SharedOutGame.Lottery;

namespace Ostra.OutGame.Lottery;

/// <summary>Draws the numbers of one prize, and shows whether the player has won it.</summary>
public sealed class WinnerAnnouncementView : Component
{
    /// <summary>More numbers than this are listed small.</summary>
    const int MaxLargeNumbers = 3;

    [States("Show", "Hide", "ShowResult", "ShowResultFailed")]
    ClipPlayer _winnerAnnouncementPanelAnimation = null!;
    CommonButton _nextAnnouncementButton = null!, _skipAllAnnouncementButton = null!;
    Image _grade = null!;
    Text _conditionExplain = null!, _countView = null!;
    SlotView _slotView = null!;
    LotteryRewardsView _winnerAnnouncementRewardView = null!;
    ScrollArea _drawnNumbers = null!;
    Node _originSizeRoot = null!, _miniSizeRoot = null!;
    Template _winningNumberTemplate = null!, _miniWinningNumberTemplate = null!;
    LotteryTicketListController _winningLotteryResultController = null!;
    float _slotBetweenTime = .5f;

    public CommonButton NextButton => _nextAnnouncementButton;
    public CommonButton SkipAllButton => _skipAllAnnouncementButton;

    /// <param name="isStaged">Whether the draw is animated. Otherwise the result is shown at once.</param>
    /// <returns>False if the player skips the rest of the draw.</returns>
    internal async Task<bool> ShowAnnouncement(GradeResult result, bool isStaged, CancellationToken token)
    {
        Prepare(result);
        Node.Active = true;
        // Linked to the caller's token, so the steps below stop both on a skip and when the caller
        // cancels.
        using var skip = CancellationTokenSource.CreateLinkedTokenSource(token);
        // Tells a skip from the caller's cancellation, as both end in an
        // OperationCanceledException. Only a skip is swallowed below; otherwise the exception
        // reaches the caller and the node stays active.
        var isSkipped = false;
        using (_skipAllAnnouncementButton.OnClick.Take(1).Subscribe(_ =>
        {
            isSkipped = true;
            skip.Cancel();
        }))
        {
            // Listening starts before the panel opens, so a tap made while an unstaged result is
            // still being set up isn't lost.
            var next = _nextAnnouncementButton.OnClick.FirstAsync(skip.Token);
            try
            {
                _nextAnnouncementButton.SetInteractable(!isStaged);
                await PlayPanel("Show", isStaged, skip.Token);
                await DrawAsync(result, isStaged, skip.Token);
                _nextAnnouncementButton.SetInteractable(true);
                await next;
                // Uses the caller's token, so a late skip doesn't cut off the closing clip, though
                // it still makes the method return false.
                await _winnerAnnouncementPanelAnimation.PlayAsTask("Hide", token);
            }
            catch (OperationCanceledException) when (isSkipped) { }
        }
        Node.Active = false;
        return !isSkipped;
    }

    void Prepare(GradeResult result)
    {
        var grade = result.Grade;
        var won = result.Winners.Count;
        _grade.Sprite = LotteryViewResources.GradeIcon(grade.WinningGrade);
        _conditionExplain.Value = grade.WinningCondition.DisplayExplain;
        _slotView.Setup(grade.LotteryEvent, grade.WinningCondition);
        _winnerAnnouncementRewardView.Show(LotteryResultRow.Sum([result.Prize]));
        foreach (var old in _originSizeRoot.Children.Concat(_miniSizeRoot.Children).ToArray()) old.Destroy();
        _countView.Value = won == 0 ? LocalizedText.Get("lottery-no-winning-label")
            : LocalizedText.Format("lottery-has-winning-label", won);
        _winningLotteryResultController.SetUp(result.Winners.Select(winner => winner.Lottery));
    }

    async Task DrawAsync(GradeResult result, bool isStaged, CancellationToken token)
    {
        // A condition without a number set counts as having no numbers, so the outcome follows at
        // once.
        var drawn = result.Grade.WinningCondition.WinningNumberSet?.Numbers ?? [];
        foreach (var (set, number) in drawn)
        {
            if (isStaged) await _slotView.RotationSlot(set, number, token);
            else _slotView.FixedSlot(set, number);
            // Decided by the size of the whole set, so the entries of a draw share one size: three
            // numbers are all large, four are all small.
            var (root, template) = drawn.Count > MaxLargeNumbers ? (_miniSizeRoot, _miniWinningNumberTemplate)
                : (_originSizeRoot, _winningNumberTemplate);
            var entry = template.Create<WinningLotteryConditionsView>(root);
            entry.Show(result.Grade, (set, number), isSecret: false);
            if (!isStaged) continue;
            // Started but not awaited yet, so that the scroll position can be set a frame later,
            // while the entry is still coming in.
            var hasCome = entry.ComeIn(token);
            await Wait.Frame(token);
            _drawnNumbers.Position = 0;
            await hasCome;
            await Wait.Seconds(_slotBetweenTime, token);
        }
        await PlayPanel(result.Winners.Count > 0 ? "ShowResult" : "ShowResultFailed", isStaged, token);
    }

    Task PlayPanel(string state, bool isStaged, CancellationToken token) => isStaged
        ? _winnerAnnouncementPanelAnimation.PlayAsTask(state, token) : _winnerAnnouncementPanelAnimation.PlayEndFrame(state, token);
}
