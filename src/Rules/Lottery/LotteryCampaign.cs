namespace Ostra;

/// <summary>Where tickets of the lottery come from, as master data numbers it. The names are part of what is reported.</summary>
public enum LotteryCampaign { GoldPassDaily = 1, MissionReward = 2, ShopReward = 3, AdReward = 4, CompensationReward = 5 }
