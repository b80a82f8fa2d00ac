namespace Ostra;

/// <summary>Tells the two courses of the idle event apart by their ids. Also draws the companions who join the ride, and their presents.</summary>
public static class IdleCourseUtility
{
    static IdleMasterContainer Rows => DataContainers.Instance.Idle;

    public static IdleContentKind GetCourseType(int id) =>
        id < AppConstants.IdleEventValueOffset ? IdleContentKind.Normal : IdleContentKind.Limited;
    public static IdleContentKind GetChapterCourseType(int chapterId) => GetCourseType(chapterId);

    public static int GetChapterNumberInCourse(int chapterId, IdleContentKind kind) => kind switch
    {
        IdleContentKind.Normal => chapterId / 10,
        IdleContentKind.Limited => (chapterId - AppConstants.IdleEventValueOffset) / 10,
        _ => 0,
    };

    /// <param name="excluded">The riders who can't join, such as the main riders of both courses.</param>
    public static IdleSubCharacterLotteryEntity? DrawSubCharacter(IReadOnlyCollection<int> excluded) =>
        Draw(IdleBikeAPI.GetBikesExcept(excluded));

    /// <summary>Draws the present that a companion brings.</summary>
    /// <param name="mayBoost">Whether the present may be a boost time. Otherwise it is always an item.</param>
    public static ValidatedWeightedItemEntry? DrawPresentReward(IIdleSubCharacterLotteryEntity sub, bool mayBoost = true)
    {
        var pool = Rows.IdleSubCharacterPresentItemPoolList.OrEmpty().Where(row => row.ItemPoolSetId == sub.ItemPoolSetId);
        if (!mayBoost) pool = pool.Where(row => ItemAmountConverter.FromRewardRow(row).Type != ItemType.ImmediateBoostTime);
        if (Draw(pool) is not { } present) return null;
        return new(ItemAmountConverter.FromRewardRow(present), present.TargetId, present.Weight, present.ValidateId);
    }

    /// <summary>Returns what the companion says when the boost time starts. Some pairs have lines of their own.</summary>
    public static (string Line, string VoiceName) GetBoostStartLine(int mainCharacterId, int subCharacterId)
    {
        if (IdleBikeLineAPI.GetLine(mainCharacterId, subCharacterId) is { } pair)
            return (pair.BoostTimeStartUniqueLine, pair.BoostTimeStartUniqueVoiceName);
        if (IdleBikeCharacterAPI.GetBikeCharacter(subCharacterId) is { } rider) return (rider.BoostTimeStartLine, rider.BoostTimeStartVoiceName);
        return ("", "");
    }

    public static (string Line, string VoiceName) GetBoostEndLine(int mainCharacterId, int subCharacterId)
    {
        if (IdleBikeLineAPI.GetLine(mainCharacterId, subCharacterId) is { } pair)
            return (pair.BoostTimeEndUniqueLine, pair.BoostTimeEndUniqueVoiceName);
        if (IdleBikeCharacterAPI.GetBikeCharacter(subCharacterId) is { } rider) return (rider.BoostTimeEndLine, rider.BoostTimeEndVoiceName);
        return ("", "");
    }

    /// <summary>
    /// Whether the player meets the stage's condition. How many conditions they meet in a chapter decides which chapter or ending follows.
    /// </summary>
    /// <param name="movesUsed">Null if the stage was skipped. A condition on the number of moves isn't met then.</param>
    public static bool IsStageConditionMet(IIdleStageData? stage, StageType type, int level, int? movesUsed = null)
    {
        if (stage is null || type != StageType.Idle) return false;
        if (StageClearConditionMasterAPI.Find(stage.ConditionId) is not { } condition) return false;
        var value = condition.ConditionValue;
        var team = CurrentDeck();
        return (StageConditionType)condition.ClearConditionType switch
        {
            StageConditionType.OverStageLevel => level >= value,
            StageConditionType.OnlyPieceColorDeck =>
                team.TrueForAll(uniqId => CharacterMasterAPI.GetCharacterBattleEntity(uniqId)?.PieceColor == value),
            StageConditionType.CharaUniqId => team.Contains(value),
            StageConditionType.CharaId => team.Exists(uniqId => IsCharacter(uniqId, value)),
            StageConditionType.OnlyRarityDeck => team.TrueForAll(uniqId => CharacterMasterAPI.GetCharacterEntity(uniqId)?.Rarity == value),
            StageConditionType.UnderRarityRangeDeck =>
                team.TrueForAll(uniqId => CharacterMasterAPI.GetCharacterEntity(uniqId)?.Rarity <= value),
            StageConditionType.UnderMoveCount => movesUsed <= value,
            _ => false,
        };
    }

    static bool IsCharacter(int uniqId, int characterId)
    {
        var courier = CharacterMasterAPI.GetCharacterEntity(uniqId);
        return courier is not null && (courier.CharacterId == characterId || courier.CharacterId1 == characterId);
    }

    static List<int> CurrentDeck()
    {
        var player = Player;
        var deck = player.PlayerStatus?.UseDeckId ?? 1;
        return [.. player.PlayerDeckList.Where(row => row.DeckId == deck && row.ChracterSlot != 0).Select(row => row.ChracterSlot)];
    }

    /// <summary>Draws a row by weight. If no row has any weight, this is the first one.</summary>
    static T? Draw<T>(IEnumerable<T> rows) where T : class, IWeightedTarget
    {
        var pool = rows.ToList();
        var left = Dice.Shared.Range(0, pool.Sum(row => row.Weight));
        foreach (var row in pool)
        {
            left -= row.Weight;
            if (left < 0) return row;
        }
        return pool.FirstOrDefault();
    }
}
