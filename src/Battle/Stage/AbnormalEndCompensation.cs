using System.Globalization;

namespace Ostra.InGame;

/// <summary>
/// Gives back what a stage cost if the game ended while the player couldn't act, because the
/// stage was loading or pieces were moving. This happens once, and at the next start.
/// </summary>
public static class AbnormalEndCompensation
{
    static bool ShouldCompensate(PlayerLastInGameStateRecord row)
    {
        var isEnabled = InGameParameter.Get("is_compensate_stamina_abnormal_end", 0) is >= 1 and < 2;
        if (!isEnabled || row.IsAlreadyCompensate) return false;
        var state = (InGameInterruptionState)row.InGameInterruptionState;
        return state is InGameInterruptionState.WaitRemovePiece or InGameInterruptionState.WaitLandingPiece || !row.EnableTouch;
    }

    static PlayerLastInGameStateRecord? ClaimCompensation(Func<StageType, bool> concerns)
    {
        if (LastInGameStateAPI.Get() is not { } row) return null;
        if (!ShouldCompensate(row) || !concerns((StageType)row.StageTypeId)) return null;
        LastInGameStateAPI.MarkCompensated();
        return row;
    }

    /// <summary>Called while the game starts: gives back stamina and the day's training challenge. The first lessons have cost nothing.</summary>
    public static void CompensateAtStart() => RecordStore.Instance.InTransaction(() =>
    {
        if (ClaimCompensation(type => type != StageType.Raid) is not { } row) return;
        var type = (StageType)row.StageTypeId;
        if (CostsStamina(type)) StatusAPI.SetStaminaCount(StatusAPI.GetStaminaCount() + 1);
        if (type == StageType.Training && TrainingStageMasterAPI.GetAnyTrainingStage(row.StageId) is { } stage)
            TrainingStageAPI.ReturnChallenge(EnumConvert.ToTrainingStageKind(stage.TrainingStageType));
    });

    static bool CostsStamina(StageType type) => type switch
    {
        StageType.Marathon or StageType.Special or StageType.Idle => true,
        StageType.Normal => StatusAPI.IsTutorialFinished(),
        StageType.Training => !IsTrainingFree,
        _ => false,
    };

    /// <summary>Whether training costs no stamina, because the player has a boost or a pass.</summary>
    static bool IsTrainingFree => StatusAPI.GetIsTrainingBoost() || new VipPassBenefits().EnableTrainingDropUpTriple;

    /// <summary>Called on the map, where gifts can be shown: gives back the tickets of a raid.</summary>
    public static Task CompensateOnMapAsync(CancellationToken cancellation = default)
    {
        var giving = Task.CompletedTask;
        RecordStore.Instance.InTransaction(() => giving = ReturnTickets(cancellation));
        return giving;
    }

    static Task ReturnTickets(CancellationToken cancellation)
    {
        if (ClaimCompensation(type => type == StageType.Raid) is not { } row) return Task.CompletedTask;
        if (RaidStageMasterAPI.GetStageByRaidStageId(row.StageId) is not { } stage) return Task.CompletedTask;
        var tickets = new ItemAmount(ItemType.ChallengeTicket, stage.PlayTicketCount, stage.RaidId.ToString(CultureInfo.InvariantCulture));
        return StageHost.Current.GrantAsync([RewardEntryFactory.Create(tickets, new(RewardRoute.InGameCompensation))], cancellation);
    }
}
