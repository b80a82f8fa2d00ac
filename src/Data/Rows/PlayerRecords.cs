namespace Ostra.Data;

// Player records that share an interface with those of other tables.

partial class PlayerMissionDailyRecord : IPlayerMissionRecord;
partial class PlayerMissionMainRecord : IPlayerMissionRecord;
partial class PlayerMissionLimitedRecord : IPlayerMissionRecord;
partial class PlayerMiniGameMissionDailyRecord : IPlayerMissionRecord;
partial class PlayerMiniGameMissionMainRecord : IPlayerMissionRecord;

partial class PlayerHideoutOwnedAnotherCostumeRecord : IPlayerHideoutOwnedItemRecord;
partial class PlayerHideoutOwnedBackgroundRecord : IPlayerHideoutOwnedItemRecord;
partial class PlayerHideoutOwnedCharacterRecord : IPlayerHideoutOwnedItemRecord;
partial class PlayerHideoutOwnedFurnitureRecord : IPlayerHideoutOwnedItemRecord;

// The hideout has several locations; in earlier versions, it had only one room. Rows of both layouts can be read through the same interfaces.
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

partial class PlayerMarathonRecord : IRankMarks;
partial class PlayerRaidRecord : IRankMarks;
partial class PlayerMarathonDetailRecord : ITotalRankMarks;
partial class PlayerRaidDetailRecord : ITotalRankMarks;
