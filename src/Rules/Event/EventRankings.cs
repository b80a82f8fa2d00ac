using System.Collections.Concurrent;
using System.Diagnostics;
using Kestrune;
using Shared.Utility;

namespace Ostra;

/// <summary>The part of a ranking that is looked at.</summary>
public enum RankingScope { Top100 = 0, AroundMe = 1, Friend = 2 }

/// <summary>
/// Sends scores to the rankings of events, and loads the rankings. A score is stored together with the clear that
/// earned it, and sent right after the battle, or later if that fails. It only counts once, even if a response gets lost.
/// </summary>
public static class EventRankings
{
    const long MaxTotalScore = 99_999_999_999_999;
    const int RanksAroundPlayer = 50;

    /// <summary>Allows one upload at a time, as a new total is calculated from the backend's.</summary>
    sealed class UploadState : LazySingleton<UploadState>
    {
        public SemaphoreSlim Lock { get; } = new(1);

        /// <summary>
        /// The scores that the backend has confirmed since the start of the game. The
        /// key names the player, as another one may have moved to this device meanwhile.
        /// </summary>
        public ConcurrentDictionary<(string User, int Ranking), long> ConfirmedScores { get; } = [];
    }

    static (string, int) KeyOf(RankingBoard board) => (AccountAPI.GetUserId(), board.Number);

    /// <summary>Makes sure that the player gets a place in the event's rankings, even if they never win.</summary>
    public static void Enter(EventKind kind, int eventId)
    {
        foreach (var board in RankingBoards.Current(kind, eventId))
            if (EventPoolScoreAPI.GetAll().All(row => row.EventId != board.Number)) EventPoolScoreAPI.RecordScore(board.Number, 0);
    }

    /// <summary>Stores the scores of a battle until they are sent. Call it in the transaction that saves the clear.</summary>
    /// <param name="best">The score of one battle.</param>
    /// <param name="total">The score to add to the total.</param>
    public static void StoreScores(EventKind kind, int eventId, long best, long total)
    {
        foreach (var board in RankingBoards.Current(kind, eventId))
        {
            var score = board.Type == RankingType.HighScore ? best : total;
            if (score > 0) EventPoolScoreAPI.RecordScore(board.Number, score);
            else Report(FormattableString.Invariant($"InvalidZeroScore {IdText(board)} resultScore:{best} newTotalScore:{total}"));
        }
        if (kind == EventKind.Marathon) PlayerMissionAPI.RaiseProgressTo(MissionKeys.MarathonStageHighScore, ToCount(best));
    }

    /// <summary>Sends the stored scores. Those that fail are sent again the next time, unless the backend has rejected them as invalid.</summary>
    public static async Task SendAsync(EventKind kind, int eventId, CancellationToken cancellation = default)
    {
        var turn = UploadState.Instance.Lock;
        await turn.WaitAsync(cancellation);
        try
        {
            foreach (var board in RankingBoards.Of(kind, eventId))
            {
                if (EventPoolScoreAPI.GetUnsent(board.Number) is not { Count: > 0 } noted) continue;
                try
                {
                    if (board.Type == RankingType.HighScore) await SendBestAsync(board, noted, cancellation);
                    else await SendTotalAsync(board, noted, cancellation);
                }
                catch (BackendErrorException refused) when (refused.ErrorType == ErrorType.RankingSendScoreInvalidScoreError)
                {
                    Log.Warning($"ranking {board.Number} has rejected scores for good: {refused.Message}");
                    EventPoolScoreAPI.MarkSent(noted);
                }
                catch (Exception unsent) when (unsent is not OperationCanceledException)
                {
                    Log.Warning($"scores for ranking {board.Number} not sent, will be retried: {unsent.Message}");
                }
            }
        }
        finally
        {
            turn.Release();
        }
    }

    /// <summary>Returns the player's total: the one that the backend has last confirmed, and the scores that it hasn't received yet.</summary>
    /// <returns>Null as long as the backend hasn't sent a score.</returns>
    public static long? TotalOf(EventKind kind, int eventId)
    {
        var board = RankingBoards.Current(kind, eventId).FirstOrDefault(ranking => ranking.Type == RankingType.TotalScore);
        if (board is null || !UploadState.Instance.ConfirmedScores.TryGetValue(KeyOf(board), out var known)) return null;
        var unsent = EventPoolScoreAPI.GetUnsent(board.Number).Where(row => row.SentTotal == 0 || row.SentTotal > known);
        return known + unsent.Sum(row => row.ScoreBig);
    }

    static async Task SendBestAsync(RankingBoard board, List<PlayerEventPoolScoreRecord> noted, CancellationToken cancellation)
    {
        var before = (await JoinAsync(board, cancellation)).Score;
        var best = noted.Max(row => row.ScoreBig);
        Simulate(board, Step.Send, Step.Limit);
        var numberText = board.Kind == EventKind.Raid ? "highScoreRaidId" : "highScoreEventId";
        if (best > board.Limit)
            Report(FormattableString.Invariant(
                $"InvalidHighScore {IdText(board)} {numberText}:{board.Number} oldHighScore:{before} resultScore:{best}"));
        else if (best > before) await GameApi.Instance.SendRankingScore(board.Number, best, cancellation);
        EventPoolScoreAPI.MarkSent(noted);
    }

    static async Task SendTotalAsync(RankingBoard board, List<PlayerEventPoolScoreRecord> noted, CancellationToken cancellation)
    {
        var before = (await JoinAsync(board, cancellation)).Score;
        Simulate(board, Step.Send, Step.Limit);
        // Leave out scores that the backend has counted already: only its response got lost.
        var left = noted.FindAll(row => row.SentTotal == 0 || row.SentTotal > before);
        var gained = left.Sum(row => row.ScoreBig);
        var total = Math.Min(MaxTotalScore, before + gained);
        if (total > board.Limit) Report(FormattableString.Invariant($"InvalidTotalScore {IdText(board)} resultScore:{gained} newTotalScore:{total}"));
        else if (gained > 0)
        {
            EventPoolScoreAPI.SetSentTotal(left, total);
            await GameApi.Instance.SendRankingScore(board.Number, total, cancellation);
            UploadState.Instance.ConfirmedScores[KeyOf(board)] = total;
        }
        Store.InTransaction(() =>
        {
            EventPoolScoreAPI.MarkSent(noted);
            if (board.Kind == EventKind.Marathon) PlayerMissionAPI.RaiseProgressTo(MissionKeys.MarathonStageTotalScore, ToCount(total));
        });
    }

    /// <summary>Loads the player's own place, and the rows in this scope.</summary>
    public static async Task<EventRankingBlockDto> LoadAsync(RankingBoard board, RankingScope scope,
        CancellationToken cancellation = default)
    {
        Simulate(board, Step.Any, Step.Unknown, scope == RankingScope.Friend ? Step.Friends : Step.Players);
        // Viewing a ranking doesn't enter the player into it.
        var mine = await FindPlaceAsync(board, cancellation) ?? new(0, 0, 0);
        var rank = Math.Max(1, mine.Rank);
        var users = scope switch
        {
            RankingScope.Friend => await GameApi.Instance.FetchRankingFriendList(board.Number, cancellation),
            RankingScope.AroundMe =>
                await GameApi.Instance.FetchRankingUserList(board.Number, Math.Max(1, rank - RanksAroundPlayer + 1), rank + RanksAroundPlayer,
                    cancellation),
            _ => await GameApi.Instance.FetchRankingUserList(board.Number, 1, 100, cancellation),
        };
        var me = AccountAPI.GetDisplayableUserId();
        return new(board.EventId, board.Title, [.. users.Select(ToRow)], mine);

        EventRankingRowDto ToRow(RankingUserModel user)
        {
            var isMe = me != "" && user.UserSubId == me;
            var frame = ThumbFrames.Of(ItemType.Character, ThumbnailKey.Parse(user.Thumbnail).Rarity);
            return new(user.Rank, user.Nickname, user.UserSubId, isMe, user.Thumbnail, frame, user.Level, user.Score,
                board.ColorOf(user.Rank), board.Type);
        }
    }

    /// <summary>Returns the rewards, with a row for each range of ranks.</summary>
    public static IReadOnlyList<RankRewardRowDto> RewardRows(RankingBoard board)
    {
        var (one, several) = (board.Kind == EventKind.Raid, board.Type == RankingType.HighScore) switch
        {
            (true, true) => ("raid-store-reward-list-popup-high-score-rank", "raid-store-reward-list-popup-high-score-rank-group"),
            (true, false) => ("raid-store-reward-list-popup-total-score-rank", "raid-store-reward-list-popup-total-score-rank-group"),
            (false, true) => ("marathon-store-reward-list-popup-high-score-rank", "marathon-store-reward-list-popup-high-score-rank-group"),
            (false, false) =>
                ("marathon-store-reward-list-popup-total-score-rank", "marathon-store-reward-list-popup-total-score-rank-group"),
        };
        List<RankRewardRowDto> rows = [];
        var first = 1;
        foreach (var bracket in board.Rewards.GroupBy(reward => reward.Score).OrderBy(bracket => bracket.Key))
        {
            var last = bracket.Key;
            var title = LocalizedText.Format(first == last ? one : several, first, last);
            var rewards = bracket.Select(reward => (RewardLookup.BuildDisplayRecord((ItemType)reward.Type, reward.ItemId), reward.Amount));
            rows.Add(new(title, [.. rewards]));
            first = last + 1;
        }
        return rows;
    }

    // The player's place

    /// <summary>Returns the player's place, and enters them into the ranking first if necessary.</summary>
    static async Task<RankingUserInformationModel> JoinAsync(RankingBoard board, CancellationToken cancellation)
    {
        if (await FindPlaceAsync(board, cancellation) is { } place) return place;
        Simulate(board, Step.Join);
        try
        {
            await GameApi.Instance.RegisterRanking(board.Number, cancellation);
        }
        catch (BackendErrorException known) when (known.ErrorType == ErrorType.RankingRegistAlreadyRegistedError) { }
        // If the clock was ahead, the reward may be marked as received, though the player wasn't in the ranking yet. Undo that.
        if (!board.IsSettled) board.MarkRewarded(false);
        return await FetchPlaceAsync(board, cancellation);
    }

    static async Task<RankingUserInformationModel> FetchPlaceAsync(RankingBoard board, CancellationToken cancellation)
    {
        var place = await GameApi.Instance.FetchRankingUserInformation(board.Number, cancellation);
        UploadState.Instance.ConfirmedScores[KeyOf(board)] = place.Score;
        return place;
    }

    /// <returns>Null if the player isn't in the ranking.</returns>
    public static async Task<RankingUserInformationModel?> FindPlaceAsync(RankingBoard board, CancellationToken cancellation)
    {
        Simulate(board, Step.Place);
        try
        {
            return await FetchPlaceAsync(board, cancellation);
        }
        catch (BackendErrorException stranger) when (stranger.ErrorType == ErrorType.RankingNotRegistedUserError)
        {
            return null;
        }
    }

    /// <summary>The steps that developers can make fail, in the order of their codes in <see cref="ExceptionSimulation"/>.</summary>
    enum Step { Any, Unknown, Join, Send, Place, Friends, Players, Limit }

    /// <summary>Throws an exception if a developer has chosen to simulate a failure of one of these steps, or of the backend.</summary>
    [Conditional("DEBUG")]
    static void Simulate(RankingBoard board, params ReadOnlySpan<Step> steps)
    {
        const int backend = 20004;
        foreach (var step in steps) Simulate(board.Kind == EventKind.Raid ? 50000 + (int)step : 40000 + (int)step);
        Simulate(backend);

        void Simulate(int code)
        {
            if (board.Kind == EventKind.Raid) ExceptionSimulation.SimulateRaid(code, FollowUpAction.GotoTitle);
            else ExceptionSimulation.SimulateMarathon(code, FollowUpAction.GotoTitle);
        }
    }

    static int ToCount(long score) => (int)Math.Min(score, int.MaxValue);
    static string IdText(RankingBoard board) =>
        FormattableString.Invariant($"{(board.Kind == EventKind.Raid ? "raidId" : "marathonId")}:{board.EventId}");
    static void Report(string text) => ActionLog.Send(ActionLogType.InvalidEventScore, text);
}
