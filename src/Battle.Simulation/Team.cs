namespace Ostra.InGame.Simulation;

/// <summary>Creates teams of the game's own couriers, as a player might have them.</summary>
public static class Team
{
    /// <summary>Couriers by their unique ids, each at this level, with up to three cards.</summary>
    /// <param name="isAwakened">Whether to awaken all couriers who can be, which gives them a second skill.</param>
    public static IReadOnlyList<PartyCharacterProfile> Of(IEnumerable<int> uniqIds, int level = 30, bool isAwakened = false, params int[] cards)
    {
        var player = DataContainers.Instance.PlayerData;
        player.PlayerSupportCardInventoryList = [.. cards.Select(card => new PlayerSupportCardInventoryRecord { Id = card, UniqId = card, Level = level })];
        var awakened = isAwakened ? DataContainers.Instance.Outgame.AwakeningCharacterList!.Select(row => row.UniqId).ToHashSet() : [];
        player.PlayerCharacterInventoryList =
        [
            .. uniqIds.Select(id => new PlayerCharacterInventoryRecord
                { Id = id, UniqId = id, Level = level, SkillLevel = 1, AwakeningStatus = awakened.Contains(id) ? 1 : 0 }),
        ];
        return [.. uniqIds.Select(id => PartyLoader.Load(id, cards, gainedExp: 0)).OfType<PartyCharacterProfile>()];
    }

    /// <summary>Returns a team with this total power.</summary>
    public static IReadOnlyList<PartyCharacterProfile> OfPower(double power, IReadOnlyList<int> uniqIds)
    {
        var team = Of(uniqIds, level: 20);
        var factor = power / team.Sum(courier => courier.Power.Values.Sum());
        return [.. team.Select(courier => courier with { Power = courier.Power.ToDictionary(color => color.Key, color => (int)(color.Value * factor)) })];
    }

    /// <summary>Returns the first courier of each colour, and one more.</summary>
    public static IReadOnlyList<PartyCharacterProfile> Default(int level = 30)
    {
        var all = CharacterMasterAPI.GetCharacterBattleEntities();
        var team = InGameConst.PieceColors.Select(color => all.First(row => row.PieceColor == (int)color).UniqId).ToList();
        team.Add(all.First(row => !team.Contains(row.UniqId)).UniqId);
        return Of(team, level);
    }
}
