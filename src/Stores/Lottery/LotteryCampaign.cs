namespace Ostra.Stores;

/// <summary>What tickets are given for.</summary>
public enum LotteryCampaign { GoldPassDaily = 1, MissionReward = 2, ShopReward = 3, AdReward = 4, CompensationReward = 5 }
