using System.Globalization;

namespace SharedOutGame.LoginBonus;

/// <summary>The rules: which bonuses a player has, which are due, and what changes when one is received. Reads the game's lists again each time.</summary>
public sealed class LoginBonusService(ILoginBonusRepository repository, TimeSpan dateResetTime, string dateFormat)
{
    static bool IsLocal(ILoginBonus bonus) => bonus.FireConditionType == (int)LoginBonusFireConditionType.LoginInterval;

    /// <summary>Returns the bonuses that can be received now. Those for returning players come last.</summary>
    public IReadOnlyList<LoginBonusInfo> GetActiveLoginBonuses(DateTime now)
    {
        var open = repository.LoginBonuses.Where(bonus => IsOpen(bonus, now)).OrderBy(bonus => bonus.Priority).ToArray();
        var usual = open.Where(bonus => bonus.FireConditionType == (int)LoginBonusFireConditionType.Always)
            .Select(bonus => (Bonus: bonus, Record: RecordOf(bonus, 0)));
        var returning =
            from bonus in open
            where IsLocal(bonus)
            from record in repository.PlayerLocalPeriodLoginBonuses
            where record.LoginBonusId == bonus.LoginBonusId && HasCome(record.StartDate, now) && now <= ParseDate(record.EndDate)
            select (Bonus: bonus, Record: (IPlayerLoginBonus)record);
        var due = usual.Concat(returning).Where(own => !own.Record.IsCompleted && HasCome(own.Record.NextLoginValidateAt, now));
        return [.. due.Select(own => BuildLoginBonusInfo(own.Bonus, own.Record))];
    }

    /// <summary>Whether the date has come. One that is further away than the next day also counts, as it was saved while the clock was wrong.</summary>
    bool HasCome(string date, DateTime now)
    {
        var day = ParseDate(date);
        return day <= now || day > GetNextLoginValidateAt(now);
    }

    public LoginBonusInfo GetLoginBonus(int loginBonusId, int primaryIndex)
    {
        var bonus = BonusOf(loginBonusId);
        return BuildLoginBonusInfo(bonus, RecordOf(bonus, primaryIndex));
    }

    /// <summary>Returns the bonus as it will be after it is received, without saving anything.</summary>
    public LoginBonusInfo PreviewProgress(LoginBonusInfo info, DateTime now)
    {
        var bonus = BonusOf(info.LoginBonusId);
        return BuildLoginBonusInfo(bonus, ProgressRecord(PlayerLoginBonusSnapshot.CopyOf(RecordOf(bonus, info.PrimaryIndex)), bonus, now));
    }

    /// <summary>Saves that a bonus was received.</summary>
    public void UpdateProgress(LoginBonusInfo info, DateTime date)
    {
        var bonus = BonusOf(info.LoginBonusId);
        var record = ProgressRecord(RecordOf(bonus, info.PrimaryIndex), bonus, date);
        if (record is not IPlayerLocalPeriodLoginBonus local)
        {
            repository.Save(record);
            return;
        }
        // The first day that is received decides how long the player has for the others.
        if (local.StartDate == LoginBonusDefaultDates.MinimumDate || local.EndDate == LoginBonusDefaultDates.MaximumDate)
        {
            local.StartDate = Format(date.Date + dateResetTime);
            local.EndDate = Format(date.Date.AddDays(bonus.CompleteLoginCount) + dateResetTime);
        }
        repository.Save(local);
    }

    /// <summary>Creates the player's records of regular bonuses, where they are missing.</summary>
    public void CreatePlayerLoginBonuses<T>() where T : IPlayerLoginBonus, new()
    {
        var last = repository.PlayerLoginBonuses.Select(record => record.PrimaryIndex).DefaultIfEmpty().Max();
        var regular = repository.LoginBonuses.Where(bonus => bonus.FireConditionType == (int)LoginBonusFireConditionType.Always).ToArray();
        foreach (var bonus in regular)
            if (repository.PlayerLoginBonuses.All(record => record.LoginBonusId != bonus.LoginBonusId)) repository.Save(New<T>(bonus, ++last));
    }

    /// <summary>Creates the bonuses for a player who returns after an absence.</summary>
    public void CreateLocalPeriodLoginBonuses<T>(TimeSpan loginInterval, DateTime now) where T : IPlayerLocalPeriodLoginBonus, new()
    {
        var last = repository.PlayerLocalPeriodLoginBonuses.Select(record => record.PrimaryIndex).DefaultIfEmpty().Max();
        var open = repository.LoginBonuses.Where(bonus => IsLocal(bonus) && IsOpen(bonus, now)).OrderBy(bonus => bonus.Priority).ToArray();
        foreach (var bonus in open)
        {
            var condition = repository.FireConditions.FirstOrDefault(entry => entry.FireConditionId == bonus.FireConditionId);
            if (condition is null || loginInterval < TimeSpan.FromDays(condition.DaysInterval)) continue;
            // Don't add a record if the player hasn't begun the one from an earlier absence: two records would show the same gifts twice.
            var isWaiting = repository.PlayerLocalPeriodLoginBonuses.Any(waiting =>
                waiting.LoginBonusId == bonus.LoginBonusId && waiting.StartDate == LoginBonusDefaultDates.MinimumDate);
            if (isWaiting) continue;
            var record = New<T>(bonus, ++last);
            record.StartDate = LoginBonusDefaultDates.MinimumDate;
            record.EndDate = LoginBonusDefaultDates.MaximumDate;
            repository.Save(record);
        }
    }

    /// <summary>Returns the start of the next login day.</summary>
    public DateTime GetNextLoginValidateAt(DateTime date) => date.Date.AddDays(date.TimeOfDay >= dateResetTime ? 1 : 0) + dateResetTime;

    T New<T>(ILoginBonus bonus, int primaryIndex) where T : IPlayerLoginBonus, new() => new()
    {
        PrimaryIndex = primaryIndex, LoginBonusId = bonus.LoginBonusId, NextLoginValidateAt = LoginBonusDefaultDates.MinimumDate,
        ViewResourceId = FirstViewResource(bonus.ViewSetId),
    };

    T ProgressRecord<T>(T record, ILoginBonus bonus, DateTime date) where T : IPlayerLoginBonus
    {
        if (record.IsCompleted) return record;
        record.LoginCount++;
        record.NextLoginValidateAt = Format(GetNextLoginValidateAt(date));
        switch ((LoginBonusContinueType)bonus.LoginBonusContinueType)
        {
            case LoginBonusContinueType.Shot when record.LoginCount >= bonus.CompleteLoginCount:
                record.IsCompleted = true;
                record.NextLoginValidateAt = LoginBonusDefaultDates.MaximumDate;
                break;
            case LoginBonusContinueType.Loop when record.LoginCount > bonus.CompleteLoginCount:
                record.LoginCount = 1;
                record.ViewResourceId = NextViewResource(record.ViewResourceId, bonus.ViewSetId);
                break;
        }
        return record;
    }

    LoginBonusInfo BuildLoginBonusInfo(ILoginBonus bonus, IPlayerLoginBonus record)
    {
        var next = record.LoginCount < bonus.CompleteLoginCount ? record.LoginCount + 1 : 1;
        var rewards = repository.Rewards.Where(reward => reward.LoginBonusId == bonus.LoginBonusId).ToArray();
        if (rewards.All(reward => reward.LoginCount != next)) throw new LoginBonusRewardNotFoundException(bonus.LoginBonusId, next);
        var (start, end) = record is IPlayerLocalPeriodLoginBonus local ? (local.StartDate, local.EndDate)
            : (bonus.StartDate, bonus.EndDate);
        var view = ViewResourceOf(record, bonus);
        var continueType = bonus.LoginBonusContinueType == 0 ? LoginBonusContinueType.Shot : LoginBonusContinueType.Loop;
        var days = rewards.Select(reward => new LoginBonusDay(reward.LoginCount, new(reward.ItemId, reward.OptionId, reward.Amount),
            IsRecieved: record.LoginCount > reward.LoginCount, IsNext: next == reward.LoginCount,
            IsGotNow: record.LoginCount == reward.LoginCount, reward.IsCoreReward));
        var isCountdown = repository.ViewSets.FirstOrDefault(set => set.ViewResourceId == view)?.IsCountdownLoginBonus ?? false;
        return new(record.PrimaryIndex, bonus.LoginBonusId, continueType, record.LoginCount, bonus.LoginBonusName,
            ParseDate(start), ParseDate(end), bonus.ValidTerm, [.. days], view, isCountdown);
    }

    /// <summary>Returns the id of the images to show: the record's or, if the bonus doesn't have these any more, the first of the bonus.</summary>
    int ViewResourceOf(IPlayerLoginBonus record, ILoginBonus bonus) =>
        HasViewResource(bonus.ViewSetId, record.ViewResourceId) ? record.ViewResourceId : FirstViewResource(bonus.ViewSetId);

    bool HasViewResource(int viewSetId, int resourceId) =>
        repository.ViewSets.Any(set => set.LoginBonusViewSetId == viewSetId && set.ViewResourceId == resourceId);

    ILoginBonus BonusOf(int id)
    {
        if (repository.LoginBonuses.FirstOrDefault(bonus => bonus.LoginBonusId == id) is { } found) return found;
        Log.Error($"LoginBonusEntity is not found. LoginBonusId:{id}");
        throw new ArgumentException($"LoginBonusId:{id}");
    }

    /// <param name="primaryIndex">Distinguishes the records of a bonus for returning players. Regular bonuses have only one.</param>
    IPlayerLoginBonus RecordOf(ILoginBonus bonus, int primaryIndex)
    {
        var found = IsLocal(bonus)
            ? repository.PlayerLocalPeriodLoginBonuses.FirstOrDefault(record => IsOfBonus(record) && record.PrimaryIndex == primaryIndex)
            : repository.PlayerLoginBonuses.FirstOrDefault(IsOfBonus);
        return found
            ?? throw new InvalidOperationException($"no record of the player. LoginBonusId:{bonus.LoginBonusId} PrimaryIndex:{primaryIndex}");

        bool IsOfBonus(IPlayerLoginBonus record) => record.LoginBonusId == bonus.LoginBonusId;
    }

    bool IsOpen(ILoginBonus bonus, DateTime now) =>
        !bonus.ValidTerm || ParseDate(bonus.StartDate) <= now && now <= ParseDate(bonus.EndDate);

    int FirstViewResource(int viewSetId)
    {
        var resources = repository.ViewSets.Where(set => set.LoginBonusViewSetId == viewSetId).Select(set => set.ViewResourceId).ToArray();
        if (resources.Length > 0) return resources.Min();
        Log.Error($"ILoginBonusViewSet is not found. viewSetId:{viewSetId}");
        return 1;
    }

    int NextViewResource(int current, int viewSetId) =>
        HasViewResource(viewSetId, current + 1) ? current + 1 : FirstViewResource(viewSetId);

    string Format(DateTime date) => date.ToString(dateFormat, CultureInfo.InvariantCulture);

    DateTime ParseDate(string text)
    {
        // Compare these constants as text, because their format is fixed and can differ from the game's `dateFormat`.
        if (text is LoginBonusDefaultDates.MinimumDate) return DateTime.UnixEpoch;
        if (text is LoginBonusDefaultDates.MaximumDate) return new DateTime(2970, 1, 1);
        try
        {
            return DateTime.ParseExact(text, dateFormat, CultureInfo.InvariantCulture);
        }
        catch (FormatException failure)
        {
            Log.Error($"TryParse Error timeString :{text} {failure.Message}");
            throw;
        }
    }
}
