namespace Ostra.Stores;

/// <summary>
/// Calculates the score of a hideout: points for each element by its number of stars, and for couriers who use
/// furniture, act together, or have an action that works anywhere. Actions on the bare floor earn nothing.
/// </summary>
public sealed record LayoutScoreCalculator(int OnFurnitureBonus, int SetBonus, int AlwaysBonus,
    IReadOnlyDictionary<Rarity, int> CharacterRarityScores, IReadOnlyDictionary<Rarity, int> FurnitureRarityScores)
{
    public static LayoutScoreCalculator FromMaster() => new(
        Points("layout_score_buff_on_furniture", 10000), Points("layout_score_buff_set", 10000), Points("layout_score_buff_always", 10000),
        Stars("character"), Stars("furniture"));

    static int Points(string key, int standard) => CommonConstants.GetInt(key, standard);

    /// <summary>Reads the points for one to three stars. Elements with more stars earn none.</summary>
    static Dictionary<Rarity, int> Stars(string kind) =>
        new[] { Rarity.Star1, Rarity.Star2, Rarity.Star3 }.ToDictionary(rarity => rarity,
            rarity => Points($"{kind}_layout_score_base_star{(int)rarity}", (int)rarity * 10000));

    /// <param name="eventsOf">Returns the active triggers of an element by its layout id.</param>
    public int Calculate(LayoutSet layout, Func<string, IEnumerable<IActionTrigger>> eventsOf)
    {
        var score = 0;
        foreach (var element in layout.Characters)
            score += CharacterBase(element.ResourceId) + Events(element.Character!.LayoutId, element.Character.Owned);
        foreach (var element in layout.Furnitures)
            score += FurnitureRarityScores.GetValueOrDefault((Rarity)(HideoutAPI.GetFurniture(element.ResourceId)?.FurnitureRarity ?? 0));
        foreach (var element in layout.AnotherCostumes)
        {
            var wearer = AnotherCostumeMasterAPI.GetAnotherCostumeEntity(element.ResourceId)?.CharacterUniqId ?? 0;
            score += CharacterBase(wearer) + Events(element.AnotherCostume!.LayoutId, element.AnotherCostume.Owned);
        }
        return score;

        int Events(string layoutId, OwnedCharacterResource owned) => eventsOf(layoutId).Sum(trigger => Bonus(trigger, owned.Actions));
    }

    /// <summary>Returns the extra points for couriers who have a temporary boost, whatever they are doing.</summary>
    public static int CalculateBoost(HideoutLayoutDocument layout)
    {
        var boosts = DataContainers.Instance.Hideout.SocialLayoutScoreTermBoostList.OrEmpty().Where(boost => boost.IsOpen()).ToList();
        var ofCouriers = layout.Characters.Select(courier => HideoutAPI.GetHideoutCharacter(courier.Owned.ResourceId)?.ScoreBoostId);
        var ofCostumes = layout.AnotherCostumes.Select(costume => HideoutAPI.GetHideoutAnotherCostume(costume.Owned.ResourceId)?.ScoreBoostId);
        return ofCouriers.Concat(ofCostumes).Sum(id => boosts.Find(boost => boost.ScoreBoostId == id)?.BoostAmount ?? 0);
    }

    int CharacterBase(int characterUniqId) =>
        CharacterRarityScores.GetValueOrDefault((Rarity)(CharacterMasterAPI.GetCharacterEntity(characterUniqId)?.Rarity ?? 0));

    int Bonus(IActionTrigger trigger, IReadOnlyList<HideoutAction> actions)
    {
        return trigger switch
        {
            SetActionTrigger => SetBonus,
            OnFurnitureActionTrigger when Can(HideoutActionType.OnFurniture) => OnFurnitureBonus,
            _ => Can(HideoutActionType.Always) ? AlwaysBonus : 0,
        };

        bool Can(HideoutActionType type) => actions.Any(action => action.CharacterActionType == type);
    }
}
