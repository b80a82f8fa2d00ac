using System.Globalization;
using static Ostra.IdleCharacterState;

namespace Ostra.Stores;

// Now and then the bike is too dirty to go on. Washing it brings a can of fuel.
partial class IdleEventModel
{
    /// <summary>What the rider says to a sponge in the face.</summary>
    public IReadOnlyList<(string Line, string VoiceName)> WashReactions =>
        IdleBikeCharacterAPI.GetBikeCharacter(MainCharacterId) is { } rider
        ? [(rider.FaceWashLine1, rider.FaceWashVoiceName1), (rider.FaceWashLine2, rider.FaceWashVoiceName2)] : [];

    /// <param name="isStanding">Whether the bike has been standing here since the last visit.</param>
    void StopForBikeWash(bool isStanding)
    {
        IsDriving = false;
        AcquirePresent(mayBoost: false);
        _ride!.StopForWash();
        SetSpeedState(IdleBikeSpeed.Stop, IdleSpeedChange.Down);
        if (isStanding)
        {
            _speed.Value = 0;
            SetState(StopBikeWash);
        }
        else PlayStopCurve(() => SetState(StartStopBikeWash), () => SetState(StopBikeWash));
        SaveDriveState();
    }

    /// <summary>Gives the player the present and marks the bike as clean in one transaction.</summary>
    void CompleteBikeWash()
    {
        if (_characterState.Value.State != StopBikeWash) return;
        var fuel = new ItemAmount(ItemType.Gasoline, IdleEventConstants.GetInt("bike_wash_complete_present_gasoline_amount"),
            EventId.ToString(CultureInfo.InvariantCulture));
        var present = new IdleRewardBalloonDto(MainCharacterId, 0, 0, 0, fuel);
        var rider = IdleBikeCharacterAPI.GetBikeCharacter(MainCharacterId);
        RecordStore.Instance.InTransaction(() =>
        {
            SendPresentToGiftBox(present);
            _ride!.Wash(TimeUtility.NowSeconds, _washInterval);
            SaveDriveState();
        });
        SetState(IdleCharacterState.CompleteBikeWash, says: (rider?.BikeWashCompleteLine ?? "", rider?.BikeWashCompleteVoiceName ?? ""),
            present: present);
    }
}
