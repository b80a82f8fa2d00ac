namespace Ostra.Data;

// Records that can be taken together with others.

partial class PlayerMissionDailyRecord : IPlayerMissionRecord;
partial class PlayerMissionMainRecord : IPlayerMissionRecord;
partial class PlayerMissionLimitedRecord : IPlayerMissionRecord;
partial class PlayerMiniGameMissionDailyRecord : IPlayerMissionRecord;
partial class PlayerMiniGameMissionMainRecord : IPlayerMissionRecord;

partial class PlayerHideoutOwnedAnotherCostumeRecord : IPlayerHideoutOwnedItemRecord;
partial class PlayerHideoutOwnedBackgroundRecord : IPlayerHideoutOwnedItemRecord;
partial class PlayerHideoutOwnedCharacterRecord : IPlayerHideoutOwnedItemRecord;
partial class PlayerHideoutOwnedFurnitureRecord : IPlayerHideoutOwnedItemRecord;

// A location's layout reads like that of the single room.
partial class PlayerHideoutLayoutedAnotherCostumeInLocationRecord : IPlayerHideoutLayoutedAnotherCostumeRecordView;
partial class PlayerHideoutLayoutedBackgroundInLocationRecord : IPlayerHideoutLayoutedBackgroundRecordView;
partial class PlayerHideoutLayoutedCharacterInLocationRecord : IPlayerHideoutLayoutedCharacterRecordView;
partial class PlayerHideoutLayoutedFurnitureInLocationRecord : IPlayerHideoutLayoutedFurnitureRecordView;

partial class PlayerMapRecord : IPlayerMapRecord;
partial class PlayerMapAmericaRecord : IPlayerMapRecord, IPlayerMapRecordView;
partial class PlayerMapHawaiiRecord : IPlayerMapRecord, IPlayerMapRecordView;
partial class PlayerMapReRecord : IPlayerMapRecord, IPlayerMapRecordView;

partial class PlayerStageRecord : IPlayerStageRecord;
partial class PlayerStageAmericaRecord : IPlayerStageRecord, IPlayerStageRecordView;
partial class PlayerStageHawaiiRecord : IPlayerStageRecord, IPlayerStageRecordView;
partial class PlayerStageReRecord : IPlayerStageRecord, IPlayerStageRecordView;

partial class PlayerPaymentRecord
{
    /// <summary>
    /// The goods are the player's. Known to whoever else has asked for them at the same time; never stored, for the row goes then.
    /// </summary>
    public bool IsSettled { get; set; }
}

partial class PlayerMarathonRecord : IRankMarks;
partial class PlayerRaidRecord : IRankMarks;
partial class PlayerMarathonDetailRecord : ITotalRankMarks;
partial class PlayerRaidDetailRecord : ITotalRankMarks;
