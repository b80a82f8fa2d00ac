using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

// A stage was cleared: its points, the offer of a film for more of them, and the scores for the rankings.
public sealed partial class MarathonEventModel
{
    const long MaxTotalScore = 99_999_999_999_999;

    // Rankings are events of the backend; their numbers follow from the marathon's.
    static int HighScoreEventId(int marathonId) => marathonId * 10 + 1;
    static int TotalScoreEventId(int marathonId, bool isSplit) =>
        (isSplit ? MarathonMasterAPI.GetCurrentMarathonDetailEntity(marathonId)?.MarathonDetailId ?? 0 : marathonId) * 10 + 2;

    async Task HandleStageResultAsync(MarathonApplyStageResultAction cleared, CancellationToken cancellation)
    {
        var (id, stageId, rank, level, score, bonusRate, totalScore) = cleared;
        if (MarathonStageMasterAPI.GetStageEntity(id, stageId) is not { } stage) return;
        var boss = MarathonStageMasterAPI.GetBossBonusEntities().FirstOrDefault(row => row.BossLevel == level);
        var gained = EventPoints.Of(stage.BasePoint, MarathonEventConstants.GetFloat($"bonus_rate_clear_rank_{rank}"), boss?.BonusRate ?? 0, bonusRate);
        var before = MarathonAPI.Find(id)?.MarathonPoint ?? 0;
        var (hasOffer, filmRate) = (DrawMovieReward(), MarathonEventConstants.GetFloat("movie_reward_bonus_rate"));
        var withFilm = hasOffer ? (int)(filmRate * gained) : gained;
        var result = new MarathonEventResultDto
        {
            Score = score, ClearRank = rank, BossLevelBonus = boss?.BonusScore ?? 0, PointsBefore = before, PointsGained = gained, PointsAfter = before + gained,
            TotalScore = score, ShowMovieReward = hasOffer, MovieRewardBonusRate = filmRate, MovieRewardPoints = withFilm, MovieRewardPointsAfter = before + withFilm,
            UnlockNextLevel = MarathonStageAPI.UnlockNextLevel(id, stageId, level),
        };
        try
        {
            if (!IsRevival && CanReceiveRankingReward) result.TotalScore = await SendScoresAsync(id, score, totalScore != 0 ? totalScore : score, cancellation);
        }
        catch (Exception unsent) when (unsent is not OperationCanceledException)
        {
            // The points of the stage don't depend on the rankings; who hasn't joined them yet has this score alone.
            Log.Warning($"the scores of marathon {id} were not sent: {unsent.Message}");
        }
        StageResultReady.Publish(result);
    }

    /// <returns>The total with this stage.</returns>
    static async Task<long> SendScoresAsync(int id, long score, long addition, CancellationToken cancellation)
    {
        var marathon = MarathonMasterAPI.GetMarathonEntity(id)!;
        var (highId, totalId) = (HighScoreEventId(id), TotalScoreEventId(id, marathon.IsSplitRanking));
        var total = Math.Min(MaxTotalScore, (await GameApi.Instance.FetchRankingUserInformation(totalId, cancellation)).Score + addition);
        if (score <= 0 || total <= 0)
        {
            ActionLog.Send(ActionLogType.InvalidEventScore, FormattableString.Invariant($"InvalidZeroScore marathonId:{id} resultScore:{score} newTotalScore:{total}"));
            return total;
        }
        var highest = marathon.IsSplitRanking ? long.MaxValue : (await GameApi.Instance.FetchRankingUserInformation(highId, cancellation)).Score;
        if (highest < score)
        {
            await SendAsync(highId, score, marathon.SendHighScoreLimitMax);
            PlayerMissionAPI.SetProgressByKey("marathon_stage_high_score", 0, 0, 0, 0, (int)Math.Min(score, int.MaxValue));
        }
        await SendAsync(totalId, total, marathon.SendTotalScoreLimitMax);
        PlayerMissionAPI.SetProgressByKey("marathon_stage_total_score", 0, 0, 0, 0, (int)Math.Min(total, int.MaxValue));
        return total;

        // What nobody can have played is not sent.
        Task SendAsync(int eventId, long value, string limit)
        {
            if (long.Parse(limit, CultureInfo.InvariantCulture) >= value) return GameApi.Instance.SendRankingScore(eventId, value, cancellation);
            ActionLog.Send(ActionLogType.InvalidEventScore,
                FormattableString.Invariant($"marathonId:{id} highScoreEventId:{highId} oldHighScore:{(marathon.IsSplitRanking ? 0 : highest)} resultScore:{score} newTotalScore:{total}"));
            return Task.CompletedTask;
        }
    }

    bool DrawMovieReward() =>
        MarathonEventConstants.GetFloat("moive_reward_daily_count") > TodayMovieRewardCount() && Dice.Engine.Range(0f, 1f) < MarathonEventConstants.GetFloat("movie_reward_lottery_rate") / 100;

    int TodayMovieRewardCount()
    {
        if (CurrentPlayerMarathon is not { } player) return 0;
        if (TimeUtility.HasDayChangedSince(TimeUtility.ParseToSeconds(player.WatchMovieRewardCountResetDate)))
            Data.RecordStore.Instance.Together(() =>
            {
                MarathonAPI.SetWatchMovieRewardCount(player, 0);
                MarathonAPI.ResetWatchMovieRewardDate(player);
            });
        return player.WatchMovieRewardCount;
    }

    void OnMovieWatched(MarathonCountMovieRewardAction action)
    {
        if (CurrentPlayerMarathon is { } player) MarathonAPI.SetWatchMovieRewardCount(player, player.WatchMovieRewardCount + 1);
    }
}
